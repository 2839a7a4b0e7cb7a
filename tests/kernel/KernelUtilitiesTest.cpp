#include "kernel/ComponentUtils.h"
#include "kernel/KernelRecords.h"
#include "kernel/RealtimeMultiplayerService.h"
#include "kernel/ReflectiveFactory.h"
#include "tests/kernel/KernelTest.h"

namespace Orvane {
namespace {

class IPainter {
 public:
  virtual ~IPainter() = default;
};
class Painter : public Object, public IPainter {};
class Forger : public Object, public IPainter {};

using KernelUtilitiesTest = KernelTest;

TEST_F(KernelUtilitiesTest, MakesOnlyRegisteredProvidersByName) {
  Types::Add<Painter, IPainter>("Test.Painter");
  Types::Add<Forger, IPainter>("Test.Forger");
  Types::AddProvider<IPainter, Painter>();
  EXPECT_TRUE(ReflectiveFactory<IPainter>::CreateProvider("Painter"));
  EXPECT_FALSE(ReflectiveFactory<IPainter>::CreateProvider("Forger"));
  EXPECT_FALSE(ReflectiveFactory<IPainter>::CreateProvider("Nobody"));
  EXPECT_EQ(Count(LogKind::Error), 2);
}

TEST_F(KernelUtilitiesTest, PermissionsThatWereNotGranted) {
  const auto result = PermissionRequestResult::Create({"camera", "files", "camera"}, {false, true, true});
  EXPECT_FALSE(result.IsGranted("camera")) << "the first answer counts";
  EXPECT_TRUE(result.IsGranted("files"));
  EXPECT_FALSE(result.IsGranted("Files"));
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

}  // namespace
}  // namespace Orvane
