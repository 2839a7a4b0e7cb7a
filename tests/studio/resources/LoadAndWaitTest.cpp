#include "engine/scene/Time.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoWait.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

class Waiter : public Component {};
using LoadAndWaitTest = StudioTest;

TEST_F(LoadAndWaitTest, WaitsForFramesTimeAndConditions) {
  const auto waiter = SceneObject::Create("waiter")->Add<Waiter>();
  int calls = 0;
  const Callback<> count([&] { ++calls; });
  waiter->Run(MivoWait::WaitForFrame(0, count));
  EXPECT_EQ(calls, 1) << "within the call";
  waiter->Run(MivoWait::WaitForFrame(2, count));
  Frames(1);
  EXPECT_EQ(calls, 1);
  Frames(1);
  EXPECT_EQ(calls, 2);

  Time::SetScale(0);
  waiter->Run(MivoWait::WaitForTime(0.5f, count));
  waiter->Run(MivoWait::WaitForRealTime(0.5f, count));
  RunFor(1);
  EXPECT_EQ(calls, 3) << "game time stands still";
  Time::SetScale(1);
  RunFor(1);
  EXPECT_EQ(calls, 4);

  bool isBusy = true;
  waiter->Run(MivoWait::WaitForFunc([&] { return isBusy; }, count));
  waiter->Run(MivoWait::WaitForYield(MivoWait::WaitForFunc([&] { return isBusy; }, nullptr), count));
  Frames(3);
  EXPECT_EQ(calls, 4);
  isBusy = false;
  Frames(1);
  EXPECT_EQ(calls, 6);
}

TEST_F(LoadAndWaitTest, PutsObjectsIntoTheirPlace) {
  AddResource("thing.template.json", R"({"name": "Thing", "transform": {"position": [1, 0, 0]}})");
  const auto parent = SceneObject::Create("parent");
  parent->Transform().SetPosition({10, 0, 0});
  struct Case {
    TransStayOption option;
    float place;  // in the world
  };
  for (const Case& stay :
       {Case{TransStayOption::Non, 10}, Case{TransStayOption::Local, 11}, Case{TransStayOption::World, 1}}) {
    const auto made = MivoLoad::Instantiate("thing", parent->Transform(), stay.option);
    EXPECT_EQ(made->Transform().Position().x, stay.place) << EnumName(stay.option);
    EXPECT_EQ(made->Parent(), parent);
  }
  EXPECT_FALSE(MivoLoad::Instantiate("", parent->Transform()));
  EXPECT_FALSE(MivoLoad::Instantiate("nothing", parent->Transform()));
  const auto made = MivoLoad::InstantiateOrCreate<Waiter>("nothing", parent->Transform());
  EXPECT_EQ(made->Host().Transform().Position().x, 10);
  EXPECT_EQ(MivoLoad::GetOrAddComponent<Waiter>(made->Host()), made);
  EXPECT_EQ(MivoLoad::GetOrAddComponent(TypeOf<Waiter>(), made->Host()), made);
}

}  // namespace
}  // namespace Tamsel
