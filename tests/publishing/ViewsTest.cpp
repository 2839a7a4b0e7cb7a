// The framework's own buttons for videos, the shelf and the rating, in the running game.
#include "data/CurrencyStateModel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Groups.h"
#include "publishing/FeatureViews.h"
#include "publishing/IRateUsService.h"
#include "studio/modules/MivoRoot.h"
#include "tests/publishing/HalvoTest.h"

namespace Orvane {
namespace {

using Tamsel::MivoRoot;

class ViewsTest : public ProgramTest {
 protected:
  ViewsTest() { Open("Empty"); }

  // With a button of its own.
  template <class View>
  static Ref<View> Add() {
    const Ref<SceneObject> object = SceneObject::Create("view");
    object->Add<Button>();
    return object->Add<View>();
  }
  static bool IsUsable(const Component& view) { return view.Host().Get<Button>()->Usable(); }
};

TEST_F(ViewsTest, AVideoButtonPaysItsReward) {
  const auto soft = [] {
    return MivoRoot::GetInstance<CurrencyStateModel>()->GetCurrencyAmount(CurrenciesType::soft);
  };
  const int before = soft();
  const auto button = Add<RewardedAdsButtonView>();
  button->key = "soft";
  button->amount = 3;
  button->OnClick();
  WatchVideo();
  EXPECT_EQ(soft(), before + 3);

  Phone::SetReady("RewardedAds", false);
  EXPECT_FALSE(IsUsable(*Add<RewardedAdsButtonView>()));
}

TEST_F(ViewsTest, TheShelfHasAButtonWhileItIsThere) {
  const auto button = Add<MoreAppsButtonView>();
  const Ref<FadeGroup> group = button->Host().Get<FadeGroup>();
  EXPECT_EQ(group->Opacity(), 0);
  EXPECT_FALSE(group->Touchable());
  Phone::SetReady("Promotion", true);
  RunFor(2.1);
  EXPECT_EQ(group->Opacity(), 1);
  EXPECT_TRUE(group->Touchable());
  button->OnClick();
  EXPECT_EQ(phone.Count("Promotion.showStand"), 1);
}

TEST_F(ViewsTest, WhoeverRatesTheGameIsNotAskedAgain) {
  const auto service = MivoRoot::GetInstance<IRateUsService>();
  EXPECT_FALSE(service->ShouldShowRateUs()) << "this game is in no shop";
  const InShop shop;
  service->SetActive(true);
  const auto view = Add<RateUsView>();
  view->OnLaterClick();
  EXPECT_TRUE(service->ShouldShowRateUs());
  view->OnRateClick();
  EXPECT_EQ(phone.Count("OpenAppImpl"), 1);
  RunFor(200);
  EXPECT_FALSE(service->ShouldShowRateUs());
}

TEST_F(ViewsTest, TheEndOfASceneIsNotedDown) {
  Open("CoverPage");
  EXPECT_TRUE(HasLogged("On scene closing: Empty"));
}

}  // namespace
}  // namespace Orvane
