#include "studio/modules/MivoModuleBase.h"

#include "studio/screens/MivoSceneModuleBase.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ToldSignal : Signal<> {};
struct ToldTwiceSignal : Signal<> {};

class TracedModule : public MivoModuleBase {
 protected:
  void InitSignals() override {
    trace.push_back("signals");
    Bind<ToldSignal>();
  }
  void CleanSignals() override { trace.push_back("clean signals"); }
  void StuffSignals() override { StuffBind<ToldSignal>(); }
  void InitDatas() override { trace.push_back("data"); }
  void CleanDatas() override { trace.push_back("clean data"); }
  void InitObjects() override {
    const bool isSelfBound = MivoRoot::GetInstance<TracedModule>(ID()).Get() == this;
    trace.push_back(isSelfBound ? "objects, bound" : "objects");
  }
  void CleanObjects() override { trace.push_back("clean objects"); }
  void InitSubModules() override {
    trace.push_back("modules");
    BindSubModule<MivoModuleBase>("", "inner");
  }
  void CleanSubModules() override { trace.push_back("clean modules"); }
};

class FaultyModule : public MivoModuleBase {
 protected:
  void InitSignals() override {
    Bind<ToldTwiceSignal>();
    Bind<ToldTwiceSignal>();
  }
  void InitDatas() override { trace.push_back("data"); }
};

class Outsider : public GameView {};

class ModuleTest : public StudioTest {
 protected:
  const Ref<MivoMainController> controller = StartController();
};

TEST_F(ModuleTest, BringsItsPartsInOrderAndTakesThemBackInReverse) {
  const auto module = controller->AddModule<TracedModule>("", 7);
  EXPECT_THAT(trace, ElementsAre("signals", "data", "objects, bound", "modules"));
  EXPECT_EQ(module->Host().Name(), "Module_TracedModule_7");
  EXPECT_EQ(module->Host().Parent(), Ref<SceneObject>(controller->Host()));
  EXPECT_EQ(controller->GetModule<MivoModuleBase>("inner")->Host().Name(), "Module_MivoModuleBase_inner");
  EXPECT_TRUE(MivoRoot::GetInstance<ToldSignal>(7));
  EXPECT_FALSE(MivoRoot::GetInstance<ToldSignal>()) << "it carries the module's id";

  trace.clear();
  controller->RemoveModule<TracedModule>(7);
  EXPECT_THAT(trace, ElementsAre("clean modules", "clean objects", "clean data", "clean signals"));
  EXPECT_FALSE(MivoRoot::GetInstance<TracedModule>(7));
  EXPECT_FALSE(MivoRoot::GetInstance<ToldSignal>(7));
  EXPECT_FALSE(controller->GetModule<TracedModule>(7));
  EXPECT_TRUE(HasLogged("GetModule: can NOT get module [7<TracedModule>], because id don't exist!"));
  Frames(1);
  EXPECT_FALSE(module);
}

TEST_F(ModuleTest, ThereIsOneForEachTypeAndId) {
  const int before = controller->Host().ChildCount();
  const auto first = controller->AddModule<MivoModuleBase>();
  // An empty text is no id, and the class that is made does not count.
  EXPECT_FALSE((controller->AddModule<MivoModuleBase, TracedModule>("", "")));
  EXPECT_TRUE(
      HasLogged("AddModule: can NOT add module [<TracedModule>], because the one with same id already"));
  EXPECT_TRUE(controller->AddModule<MivoModuleBase>("", "other"));
  Frames(1);
  EXPECT_EQ(controller->Host().ChildCount(), before + 2) << "the object of the refused one is gone";
  EXPECT_EQ(MivoRoot::GetInstance<MivoModuleBase>().Get(), first.Get());
  EXPECT_THAT(trace, IsEmpty());
}

TEST_F(ModuleTest, MayBeOfAClassThatIsKnownOnlyAtRunTime) {
  const auto traced = controller->AddModule<MivoModuleBase>(&TypeOf<TracedModule>(), "", 1);
  EXPECT_TRUE(traced.As<TracedModule>());
  EXPECT_EQ(ClassName(*controller->AddModule<MivoModuleBase>(nullptr, "", 2)), "MivoModuleBase");
  EXPECT_FALSE(controller->AddModule<MivoModuleBase>(&TypeOf<Outsider>(), "", 3));
  EXPECT_TRUE(HasLogged("AddModule: can NOT add module [3<Outsider>], because the type is NOT module!"));
}

TEST_F(ModuleTest, CanBeRemovedAlthoughAStepFailed) {
  ExpectExceptions();
  for (int i = 0; i < 2; ++i) {
    trace.clear();
    EXPECT_TRUE(controller->AddModule<FaultyModule>());
    EXPECT_THAT(trace, ElementsAre("data")) << "the next steps still run";
    controller->RemoveModule<FaultyModule>();
  }
}

}  // namespace
}  // namespace Tamsel
