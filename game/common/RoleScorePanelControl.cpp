#include "game/common/RoleScorePanelControl.h"

#include <algorithm>
#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/OneLine.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kSlideTime = 0.5f, kFlyTime = 0.5f, kCountTime = 1;
constexpr float kLength = 350, kShortest = 120, kLongest = 220;  // of the girls' bar, and of both together
constexpr float kUnderFace = 8, kUnderHeart = 22;                // so much of a bar is hidden at its ends

}  // namespace

void RoleScorePanelControl::Members(MemberList& list) {
  GameView::Members(list);
  list("girlScore", girl_.score);
  list("boyScore", boy_.score);
  list("girlProgress", girl_.progress);
  list("otherProgress", boy_.progress);
  list("girlScoreEffect", girl_.effect);
  list("boyScoreEffect", boy_.effect);
  list("girlHead", girl_.head);
  list("boyHead", boy_.head);
  list("girlCrown", girl_.crown);
  list("boyCrown", boy_.crown);
  list("renderCamera", renderCamera_);
  list("posY", posY_);
}

void RoleScorePanelControl::OnCreated() {
  for (const Side* side : {&girl_, &boy_}) {
    if (side->crown) side->crown->SetActive(false);
  }
  GameView::OnCreated();
}

void RoleScorePanelControl::OnStarted() {
  GameView::OnStarted();
  if (!renderCamera_) renderCamera_ = MivoMainController::UICamera();
  InitUI();
}

void RoleScorePanelControl::ShowHead(RoleGender gender, std::shared_ptr<Sprite> head) {
  Side& side = gender == RoleGender::Female ? girl_ : boy_;
  if (!head || !side.head) return;
  side.head->SetSprite(std::move(head));
  side.hasHead = true;
}

// Each portrait costs a frame or two.
void RoleScorePanelControl::TakeMissingHeads() {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade})
    if (const RoleGender gender = GenderOf(role); !(gender == RoleGender::Female ? girl_ : boy_).hasHead)
      ShowHead(gender, ChallengCharacterImageGraber::Instance()->StartGrab(role));
}

void RoleScorePanelControl::InitUI(int newGirlFans, int newBoyFans) {
  MivoTransformExtensions::SetLocal_Y(Host().Transform(), posY_);
  if (gameGlobalData_->CurRoleIsGirl() != girlsAreLeft_) ChangeSides();
  ShowNumber(girl_, gameRecordStateModel_->GirlFans() - newGirlFans);
  ShowNumber(boy_, gameRecordStateModel_->BoyFans() - newBoyFans);
}

void RoleScorePanelControl::ChangeSides() {
  girlsAreLeft_ = !girlsAreLeft_;
  for (const auto& part : Host().Children()) {
    UiRect& rect = *UiRect::Of(*part);
    rect.SetPivot({1 - rect.Pivot().x, rect.Pivot().y});
    rect.SetOffset({-rect.Offset().x, rect.Offset().y, 0});
  }
  // The heart, where both bars meet.
  for (const auto& mark : boy_.progress->Host().Children()) {
    UiRect::Of(*mark)->SetAnchorLow({girlsAreLeft_ ? 0 : 1, 0.5f});
    UiRect::Of(*mark)->SetAnchorHigh({girlsAreLeft_ ? 0 : 1, 0.5f});
  }
}

void RoleScorePanelControl::ShowNumber(Side& side, int number) {
  side.number = number;
  const int all = girl_.number + boy_.number;
  SetProgress(all == 0 ? 0.5f : static_cast<float>(girl_.number) / static_cast<float>(all));
}

void RoleScorePanelControl::SetProgress(float girlShare) {
  const float girls = std::clamp(kLength * girlShare, kShortest, kLongest);
  ShowBar(girl_, girls, girlsAreLeft_);
  ShowBar(boy_, kLength - girls, !girlsAreLeft_);
}

// The number stands in the middle of what is seen of its bar.
void RoleScorePanelControl::ShowBar(const Side& side, float length, bool isLeft) {
  side.progress->SetWidth(length);
  const float room = length - kUnderFace - kUnderHeart, x = kLength / 2 - kUnderFace - room / 2;
  UiRect& place = *UiRect::Of(side.score->Host());
  place.SetWidth(room);
  place.SetOffset({isLeft ? -x : x, place.Offset().y, 0});
  WriteInOneLine(*side.score, MivoLocalization::Number(side.number), 30);
}

// ---- Coming and going

void RoleScorePanelControl::Slide(bool isIn, Callback<> then) {
  Tween::MoveLocalY(Host(), isIn ? -posY_ : posY_, kSlideTime).OnEnd(std::move(then));
}

void RoleScorePanelControl::SetPanelEnable(bool enable) {
  if (enable) TakeMissingHeads();
  Slide(enable);
}

void RoleScorePanelControl::RefreshScore() {
  Slide(false, [this] {
    InitUI();
    ShowWinnerCorwnwithoutAnim(gameRecordStateModel_->LastContesGirltWin());
    Slide(true);
  });
}

// ---- New fans

void RoleScorePanelControl::UpdateScore(Side& side, int score, Vector3 point) {
  const Ref<SceneObject> swarm = side.effect->Host();
  const float depth = renderCamera_->WorldToViewport(side.score->Host().Transform().Position()).z;
  swarm->Transform().SetPosition(renderCamera_->ViewportToWorld({point.x, point.y, depth}));
  side.effect->Play();
  MivoAudio::PlaySound("sound_effect/button_click_11");
  // Along with the panel, which may still be on its way.
  Tween::MoveLocal(swarm, side.score->Host().Transform().LocalPosition(), kFlyTime)
      .OnEnd([self = Ref(this), &side, score] {
        if (!self) return;
        side.effect->Stop();
        self->Count(side, score);
      });
}

void RoleScorePanelControl::Count(Side& side, int score) {
  const Ref<SceneObject> text = side.score->Host();
  MivoAudio::PlayOnTarget(text, "sound_effect/button_click_10", true);
  Tween::Value(text, 0, static_cast<float>(score), kCountTime,
               [self = Ref(this), &side, before = side.number](float more) {
                 if (self) self->ShowNumber(side, before + static_cast<int>(more));
               })
      .OnEnd([text] { MivoAudio::StopOnTarget(text); });
}

// ---- The last winner

Routine RoleScorePanelControl::HideNumbers() {
  constexpr float kTime = 0.3f;
  for (const Side* side : {&girl_, &boy_})
    Tween::Scale(side->score->Host(), Vector3(0), kTime).Ease(Ease::BackIn);
  Tween::Value(Host(), girl_.progress->Width() / kLength, 0.5f, kTime,
               [this](float share) { SetProgress(share); });
  co_await Seconds(kTime);
}

void RoleScorePanelControl::ShowWinnerCorwn(bool isGirlWin) {
  ShowWinnerCorwnwithoutAnim(isGirlWin);
  const auto& crown = (isGirlWin ? girl_ : boy_).crown;
  if (!crown) return;
  crown->Transform().SetLocalScale(Vector3(1.3f));
  Tween::Scale(crown, Vector3(1), 0.5f).Ease(Ease::ExpoIn);
}

void RoleScorePanelControl::ShowWinnerCorwnwithoutAnim(bool isGirlWin) {
  for (const Side* side : {&girl_, &boy_}) {
    if (!side->crown) continue;
    side->crown->SetActive((side == &girl_) == isGirlWin);
    side->crown->Transform().SetLocalScale(Vector3(1));
  }
}

}  // namespace Game
