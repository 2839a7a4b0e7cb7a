#include "game/contest/VSPanelControl.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/OneLine.h"
#include "game/common/ScreenCover.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

struct SideColours {
  Colour field, fans;
};
constexpr SideColours kGirls{{0.86f, 0.29f, 0.54f}, {0.6f, 0.15f, 0.4f}};
constexpr SideColours kBoys{{0.13f, 0.54f, 0.84f}, {0.09f, 0.32f, 0.6f}};

}  // namespace

// ---- VSTeamHeadControl

void VSTeamHeadControl::Members(MemberList& list) {
  Component::Members(list);
  list("bigBG", bigBG_);
  list("field", field_);
  list("fans", fans_);
  list("smallBG", smallBG_);
  list("myHead", myHead_);
  list("name", name_);
  list("posIndex", posIndex_);
}

void VSTeamHeadControl::SetHeadInfo(GameChallengerData& data) {
  const bool isGirl = data.roleGender == RoleGender::Female;
  if (bigBG_) {
    // The girl's banner is drawn for the left side, the boy's for the right.
    const bool isMirrored = isGirl ? posIndex_ == 2 : posIndex_ == 1;
    bigBG_->Host().Transform().SetLocalScale({isMirrored ? -1.0f : 1.0f, 1, 1});
    MivoSprite::SetSprite(*bigBG_, isGirl ? "team_02_bg" : "team_01_bg");
  }
  const SideColours& colours = isGirl ? kGirls : kBoys;
  if (field_) field_->SetColour(colours.field);
  for (const auto& fans : fans_) fans->SetColour(colours.fans);
  if (name_) WriteInOneLine(*name_, data.challengerName(data.roleGender), 36);
  MivoSprite::SetSprite(*smallBG_, isGirl ? "head_bg_02" : "head_bg_01");
  if (auto head = data.challengerHead(data.roleGender, true)) {
    myHead_->SetSprite(std::move(head));
    return ShowFace(isGirl);
  }
  MivoSprite::SetSprite(*myHead_, isGirl ? "head_02" : "head_01");
  myHead_->UseSpriteSize();
}

// All are equally large. The player's own picture is wide enough for any hair; of other girls there are
// square ones, taken from farther away.
void VSTeamHeadControl::ShowFace(bool isGirl) {
  constexpr float kHeight = 200, kFarther = 1.15f;
  const Vector2 size = myHead_->Sprite()->Size();
  const float height = isGirl && size.x == size.y ? kHeight * kFarther : kHeight;
  UiRect::Of(myHead_->Host())->SetExtraSize(size * (height / size.y));
}

void VSTeamHeadControl::OpenField() {
  constexpr float kAway = 1460, kTime = 0.25f;
  if (field_) Tween::MoveLocalX(field_->Host(), posIndex_ == 1 ? -kAway : kAway, kTime).Ease(Ease::QuadIn);
}

// ---- VSPanelControl

void VSPanelControl::Members(MemberList& list) {
  Component::Members(list);
  list("myHead", myHead_);
  list("opponentHead", opponentHead_);
  list("letterV", letterV_);
  list("letterS", letterS_);
  list("letterBG", letterBG_);
}

void VSPanelControl::ShowCountry(GameChallengerData& myData, GameChallengerData& opponentData) {
  myHead_->SetHeadInfo(myData);
  opponentHead_->SetHeadInfo(opponentData);
  Run(Play());
}

void VSPanelControl::SetShown(bool areHeadsShown, bool areLettersShown) {
  myHead_->Host().SetActive(areHeadsShown);
  opponentHead_->Host().SetActive(areHeadsShown);
  for (const auto& letter : {letterV_, letterS_, letterBG_}) letter->SetActive(areLettersShown);
}

void VSPanelControl::OnDeactivated() {
  HideWhatIsBehind(Host(), false);
}

Routine VSPanelControl::Play() {
  const auto move = [this](float x, float time, Ease ease) {
    Tween::MoveLocalX(myHead_->Host(), -x, time).Ease(ease);
    Tween::MoveLocalX(opponentHead_->Host(), x, time).Ease(ease);
  };
  SetShown(true, false);
  MivoAudio::PlaySound("sound_effect/screen_goes_down");
  MivoTransformExtensions::SetLocal_X(myHead_->Host().Transform(), -1100);
  MivoTransformExtensions::SetLocal_X(opponentHead_->Host().Transform(), 1100);
  move(120, 0.6f, Ease::QuintIn);
  MivoAudio::PlaySound("sound_effect/heads_of_boys_and_girls_colliding");
  co_await Seconds(0.6f);

  HideWhatIsBehind(Host(), true);
  move(300, 0.4f, Ease::QuintOut);
  co_await Seconds(0.8f);

  SetShown(true, true);
  const auto fall = [](const Ref<SceneObject>& letter, float from, float to) {
    MivoTransformExtensions::SetLocal_Y(letter->Transform(), from);
    Tween::MoveLocalY(letter, to, 0.6f).Ease(Ease::BounceOut);
  };
  fall(letterV_, 600, 22);
  fall(letterS_, -600, -28);
  MivoAudio::PlaySound("sound_effect/vs");
  co_await Seconds(1.8f);
  SetShown(false, false);
  HideWhatIsBehind(Host(), false);
  myHead_->OpenField();
  opponentHead_->OpenField();
}

// ---- TurnPanelControl

void TurnPanelControl::Members(MemberList& list) {
  Component::Members(list);
  list("turnName", turnName_);
  list("who", who_);
}

void TurnPanelControl::Play(const std::string& name, GameChallengerData& who) {
  constexpr float kHighest = 132;  // wider words get as wide as their place
  who_->SetHeadInfo(who);
  WriteInOneLine(*turnName_, name, kHighest);
  turnName_->Host().Transform().SetLocalScale(Vector3(0.4f));
  Tween::Scale(turnName_->Host(), Vector3(1), 0.3f).Ease(Ease::BackOut);
  MivoAudio::PlayOnTarget(Host(), MivoAudioID::Button_Click_06);
}

}  // namespace Game
