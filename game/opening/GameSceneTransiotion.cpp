#include "game/opening/GameSceneTransiotion.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Screen.h"
#include "game/common/ScreenCover.h"
#include "game/opening/GameCoverSceneManage.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/modules/MivoRoot.h"
#include "studio/objects/MivoTransformExtensions.h"

namespace Game {
namespace {

// How much of the bar fills while the old scene goes.
constexpr float kHalfWay = 0.3f;

}  // namespace

void GameSceneTransiotion::Members(MemberList& list) {
  MivoSceneTransitionBase::Members(list);
  list("fillImage", fillImage_);
  list("loadingSpot", loadingSpot_);
  list("timer", timer_);
  list("cloth", cloth_);
  list("left", left_);
  list("right", right_);
  list("top", top_);
  list("stage", stage_);
  list("girl", girl_);
  list("boy", boy_);
  list("camera", camera_);
  list("film", film_);
}

void GameSceneTransiotion::OnCreated() {
  // The longest phones are wider than the cloth.
  if (cloth_) {
    const float share = Canvas::ScreenWidth() / UiRect::Of(*cloth_)->Width();
    cloth_->Transform().SetLocalScale(Vector3(std::max(share, 1.0f)));
  }
  StartFilm();
  MoveCurtain(0);
  ShowStage(0);
  Fill(0);
}

// All of it counts real time: the old scene may be left while it is paused.
Routine GameSceneTransiotion::TransitionInAsync() {
  const auto move = [this](float from, float to, float time, auto step) {
    return Tween::Value(Host(), from, to, time, {this, step}).RealTime();
  };
  move(0, 1, 0.5f, &GameSceneTransiotion::MoveCurtain).Ease(Ease::QuadOut);
  co_await RealSeconds(0.5f);
  if (cloth_) HideWhatIsBehind(*cloth_, true);
  BringDancers();
  move(0, 1, 0.25f, &GameSceneTransiotion::ShowStage);
  move(0, kHalfWay, 0.5f, &GameSceneTransiotion::Fill).Delay(0.5f);
  co_await RealSeconds(1);
}

Routine GameSceneTransiotion::TransitionOutAsync() {
  const auto move = [this](float from, float to, float time, auto step) {
    return Tween::Value(Host(), from, to, time, {this, step}).RealTime();
  };
  move(kHalfWay, 1, 1, &GameSceneTransiotion::Fill);
  co_await RealSeconds(1);
  // Its first picture takes longest: the curtain must not stop on its way for it.
  if (cloth_) HideWhatIsBehind(*cloth_, false);
  move(1, 0, 0.2f, &GameSceneTransiotion::ShowStage);
  move(1, 0, 0.6f, &GameSceneTransiotion::MoveCurtain).Ease(Ease::QuadIn).Delay(0.2f);
  co_await RealSeconds(1);
}

void GameSceneTransiotion::BringDancers() {
  const auto roleControl = MivoRoot::GetInstance<MivoRoleControl>();
  const auto globalData = MivoRoot::GetInstance<GameGlobalData>();
  if (!roleControl || !globalData || !girl_ || !boy_) return;
  for (const auto& [place, roleId] :
       {std::pair(girl_, GameRoleID::Mivo), std::pair(boy_, GameRoleID::Vade)}) {
    const std::string name = globalData->GetRoleConfigID(roleId);
    const Ref<MivoRoleEntity> role = roleControl->CreateTempRole(name, name, place, true);
    if (!role) continue;
    GameCreateRoleTool::RestoreLooks(*role, roleId);
    GameCoverSceneManage::LetDance(*role, roleId);
    if (role->Shadow()) role->Shadow()->Host().SetActive(false);  // seen from the side it is a mere line
    MivoTransformExtensions::SetSelfAndChildLayer(role->Host().Transform(), place->Layer());
  }
}

void GameSceneTransiotion::StartFilm() {
  if (!camera_ || !film_) return;
  const Vector2 pixels =
      UiRect::Of(film_->Host())->Size() * static_cast<float>(Screen::Height()) / Canvas::kHeight;
  const auto target =
      std::make_shared<RenderTarget>(static_cast<int>(std::lround(pixels.x)),
                                     static_cast<int>(std::lround(pixels.y)), 24, TextureFormat::Rgba32, 4);
  target->DrawOften();
  camera_->SetTarget(target);
  film_->SetTexture(target);
}

void GameSceneTransiotion::Fill(float share) {
  if (fillImage_) fillImage_->SetFill(share);
}

void GameSceneTransiotion::MoveCurtain(float share) {
  if (!left_ || !right_ || !top_) return;
  // Each half hangs from the middle. Open, it stands beside the screen.
  const float way = Canvas::ScreenWidth() / 2 * (1 - share);
  UiRect::Of(*left_)->SetOffset({-way, 0, 0});
  UiRect::Of(*right_)->SetOffset({way, 0, 0});
  UiRect::Of(*top_)->SetOffset({0, UiRect::Of(*top_)->Height() * (1 - share), 0});
  if (!cloth_) return;
  const float gap = std::min((1 - share) * cloth_->Transform().LocalScale().x, 1.0f);
  HideAllBut(*cloth_, {(1 - gap) / 2, 0, gap, 1});
}

void GameSceneTransiotion::ShowStage(float share) {
  // What nobody sees behind it need not be drawn.
  for (const Ref<SceneObject>& half : {left_, right_}) {
    if (half) half->SetActive(share < 1);
  }
  if (stage_) stage_->SetOpacity(share);
  if (camera_) camera_->SetEnabled(share > 0);
}

// Nothing, one, two, three.
void GameSceneTransiotion::OnFrame() {
  if (!loadingSpot_) return;
  time_ = std::fmod(time_ + Time::UnscaledDelta(), 4 * timer_);
  loadingSpot_->SetText(std::string(static_cast<std::size_t>(time_ / timer_), '.'));
}

}  // namespace Game
