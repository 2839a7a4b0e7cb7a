#include "kernel/ComponentUtils.h"
#include "kernel/KernelRecords.h"
#include "kernel/RealtimeMessages.h"
#include "kernel/RealtimeMultiplayerService.h"
#include "kernel/ReflectionUtils.h"
#include "kernel/ReflectiveFactory.h"
#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

class IPainter {
 public:
  virtual ~IPainter() = default;
  virtual void Paint() = 0;
};
class Painter : public Object, public IPainter {
  void Paint() override {}
};
class Forger : public Painter {};
class PaintingComponent : public Component, public IPainter {
  void Paint() override {}
};

using KernelUtilitiesTest = KernelTest;

TEST_F(KernelUtilitiesTest, MakesOnlyRegisteredProvidersByName) {
  Types::Add<Painter, IPainter>("Test.Painter");
  Types::Add<Forger, IPainter>("Test.Forger");
  Types::AddProvider<IPainter, Painter>();
  EXPECT_TRUE(ReflectiveFactory<IPainter>::CreateProvider("Painter"));
  EXPECT_FALSE(ReflectiveFactory<IPainter>::CreateProvider("Forger"));
  EXPECT_FALSE(ReflectiveFactory<IPainter>::CreateProvider("Nobody"));
  EXPECT_EQ(Count(LogKind::Error), 2);
  EXPECT_TRUE(ReflectiveFactory<IPainter>::CreateProvider());
  const auto made = ReflectiveFactory<IPainter>::FindProvider();
  EXPECT_EQ(ReflectiveFactory<IPainter>::FindProvider(), made);
  const auto present = SceneObject::Create("easel")->Add<PaintingComponent>();
  EXPECT_EQ(ReflectiveFactory<IPainter>::FindProvider(), Ref<IPainter>(present));

  EXPECT_TRUE(std::dynamic_pointer_cast<Forger>(ReflectionUtils::Create("Forger")));
  EXPECT_FALSE(ReflectionUtils::Create("Nobody"));
  EXPECT_EQ(ReflectionUtils::FindTypes("Painter", TypeOf<IPainter>()).size(), 1u);
  EXPECT_TRUE(ReflectionUtils::FindTypes("Painter", TypeOf<Component>()).empty());
}

TEST_F(KernelUtilitiesTest, PermissionsThatWereNotGranted) {
  const auto result = PermissionRequestResult::Create({"camera", "files", "camera"}, {false, true, true});
  EXPECT_FALSE(result.IsGranted("camera")) << "the first answer counts";
  EXPECT_TRUE(result.IsGranted("files"));
  EXPECT_FALSE(result.IsGranted("Files"));
  EXPECT_EQ(result.ToString(), "[camera: False,files: True,camera: True]");
}

TEST_F(KernelUtilitiesTest, ComponentsWithTheirOwnObject) {
  const auto kept = ComponentUtils::CreateComponentObject<NullRealtimeService>(true);
  const auto other = ComponentUtils::CreateComponentObject<NullRealtimeService>(false, "Other");
  EXPECT_EQ(kept->Host().Name(), "NullRealtimeService");
  EXPECT_EQ(other->Host().Name(), "Other");
  LoadScene(R"({ "objects": [] })");
  EXPECT_TRUE(kept);
  EXPECT_FALSE(other);
}

std::vector<std::byte> Bytes(std::initializer_list<int> values) {
  std::vector<std::byte> bytes;
  for (const int value : values) bytes.push_back(static_cast<std::byte>(value));
  return bytes;
}

TEST_F(KernelUtilitiesTest, RealtimeMessagesAreTheirBareNumbers) {
  ReadyDto ready;
  ready.level = -2;
  EXPECT_EQ(ready.Serialize(), Bytes({0xFE, 0xFF, 0xFF, 0xFF}));
  GameOverDto over;
  over.Desserialize(Bytes({0x01, 0x02, 0, 0x80, 9}));
  EXPECT_EQ(over.score, static_cast<std::int32_t>(0x80000201));
  EXPECT_THROW(over.Desserialize(Bytes({1, 2, 3})), std::runtime_error);
  EXPECT_EQ(over.score, static_cast<std::int32_t>(0x80000201));
  PingDto ping;
  ping.Desserialize({});
  EXPECT_TRUE(ping.Serialize().empty());
}

}  // namespace
}  // namespace Orvane
