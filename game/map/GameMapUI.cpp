#include "game/map/GameMapUI.h"

#include <cmath>
#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "game/progress/GameChallengeControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/MivoLoad.h"
#include "studio/MivoSprite.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kRestX = 35, kOutX = 60;  // of the tabs, from their edge
constexpr float kSlideTime = 0.5f, kFirstSlideTime = 0.8f;
constexpr float kTabReach = 80;  // from its middle to its rim
constexpr Vector3 kGirlButton(193, -43.1f, 0), kBoyButton(-154.3f, -43.1f, 0);
constexpr float kSwitchX = 0.195f;                  // of the screen's width
constexpr float kLines[] = {140, 10.4f, -130.54f};  // to the tabs, from the middle of the panel
constexpr char kFirstGo[] =
    "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/ChallengesPopup/ScaleParent/Tasks/Task/Go";

void SetActive(const Ref<SceneObject>& object, bool active) {
  if (object) object->SetActive(active);
}

std::shared_ptr<ChallengeData> At(const ListOf<ChallengeData>& list, std::size_t index) {
  return index < list.size() ? list[index] : nullptr;
}

}  // namespace

void GameMapUI::Members(MemberList& list) {
  GameView::Members(list);
  list("base", m_base);
  list("top", m_top);
  list("selection", m_selection);
  list("selectGender", m_selectGender);
  list("selectRole", m_selectRole);
  list("namePlates", m_images);
  list("names", m_texts);
  list("roleButton", m_roleButton);
  list("switchButton", m_switchButton);
  list("challengesPopup", m_challengesPopup);
  list("trophyButtons", m_trophyButtons);
  list("middleRight", m_middleRight);
  list("middleLeft", m_middleLeft);
  list("hand", m_handTips);
  list("mask", m_mask);
  list("profile", m_profile);
  list("video", m_video);
  list("head", m_headGraber);
  list.Operation("ShowRanking", &GameMapUI::ShowRanking);
}

void GameMapUI::OnStarted() {
  GameView::OnStarted();
  m_challengesPopup->Host().SetActive(false);
  m_challengesPopup->m_closeAction = {this, &GameMapUI::OnPanelClosed};
  SetActive(m_handTips, false);
  m_mask->Host().SetActive(false);
  m_mask->Clicked().Add(this, &GameMapUI::OnMaskClick);
}

// ---- Layers

void GameMapUI::ShowBase(bool show) {
  if (show) ShowSelection(false);
  SetActive(m_base, show);
  SwitchHead();
  if (!show) return;
  for (const auto& trophy : m_trophyButtons) trophy->Fresh();
}

void GameMapUI::ShowTop(bool show) {
  if (show) ShowSelection(false);
  SetActive(m_top, show);
}

void GameMapUI::ShowSelection(bool show, ESelectType selectType, bool girl, const RoleData::Presets* names) {
  if (show) {
    SetActive(m_top, false);
    SetActive(m_base, false);
  }
  SetActive(m_selection, show);
  if (!show) return;
  SetActive(m_selectGender, selectType == ESelectType::Gender);
  SetActive(m_selectRole, selectType == ESelectType::Role);
  for (const auto& plate : m_images) MivoSprite::SetSprite(*plate, girl ? "bg_girl_name" : "bg_boy_name");
  if (!names) return;
  for (std::size_t i = 0; i < m_texts.size() && i < names->size(); ++i) m_texts[i]->SetText((*names)[i].name);
}

void GameMapUI::SwitchHead() {
  const bool isGirl = m_globalData->CurRoleIsGirl();
  if (m_roleButton) m_roleButton->SetLocalPosition(isGirl ? kGirlButton : kBoyButton);
  if (const auto& portrait = m_profile ? m_profile->Get<Image>() : nullptr) {
    MivoSprite::SetSprite(*portrait, isGirl ? "sprite/head_bg_01" : "sprite/head_bg_02");
  }
  if (!m_switchButton) return;
  UiRect* place = UiRect::Of(*m_switchButton);
  const Vector2 anchor(isGirl ? kSwitchX : 1 - kSwitchX, 0.5f);
  place->SetAnchorLow(anchor);
  place->SetAnchorHigh(anchor);
}

void GameMapUI::SetHeadActive(bool active) {
  SetActive(m_profile, active);
  SetActive(m_switchButton, active);
}

void GameMapUI::SetVideoButtonActive(bool active) {
  SetActive(m_video, active);
}

void GameMapUI::SetGraber(std::shared_ptr<Sprite> sprite) {
  if (m_headGraber && sprite) m_headGraber->SetSprite(std::move(sprite));
}

// ---- Challenges

void GameMapUI::SetSide(bool boy) {
  m_boy = boy;
  const Ref<SceneObject>& anchor = boy ? m_middleLeft : m_middleRight;
  for (const auto& trophy : m_trophyButtons) {
    Tween::CancelAll(trophy->Host());
    trophy->Host().SetParent(anchor, Keep::Local);
    MivoTransformExtensions::SetLocal_X(trophy->Host().Transform(), boy ? kRestX : -kRestX);
    trophy->SetSide(boy);
  }
}

void GameMapUI::SwithSide(bool boy) {
  m_boy = boy;
  // Out over the edge at which they stand, then in from the other one.
  for (const auto& trophy : m_trophyButtons) {
    const Tween out = Tween::MoveLocalX(trophy->Host(), boy ? 2 * kOutX : -2 * kOutX, kSlideTime);
    out.Ease(Ease::BackInOut);
    if (trophy == m_trophyButtons.back()) out.OnEnd(this, &GameMapUI::SlideIn);
  }
}

void GameMapUI::SlideIn() {
  SetSide(m_boy);
  const float side = m_boy ? 1 : -1;
  for (const auto& trophy : m_trophyButtons) {
    MivoTransformExtensions::SetLocal_X(trophy->Host().Transform(), -2 * kOutX * side);
    Tween::MoveLocalX(trophy->Host(), kRestX * side, kSlideTime).Ease(Ease::BackInOut);
  }
}

void GameMapUI::SwitStartSide(bool girl, bool tween) {
  if (tween) {
    SwithSide(!girl);
  } else {
    SetSide(!girl);
  }
}

void GameMapUI::OnLoadFinish(bool boy) {
  SetSide(boy);
  PlayTrophyAnim(GameChallengeControl::Instance()->ChallengeDatas());
}

void GameMapUI::PlayTrophyAnim(const ListOf<ChallengeData>& list) {
  const float side = m_boy ? 1 : -1;
  for (std::size_t i = 0; i < m_trophyButtons.size(); ++i) {
    const auto& trophy = m_trophyButtons[i];
    const auto data = At(list, i);
    trophy->m_action = {this, &GameMapUI::OnTrophyButtonClick};
    trophy->Host().SetActive(data != nullptr);
    trophy->SetChallengeData(static_cast<int>(i), data);
    if (!data || !data->m_isNew) continue;
    MivoTransformExtensions::SetLocal_X(trophy->Host().Transform(), -2 * kOutX * side);
    Tween::MoveLocalX(trophy->Host(), kRestX * side, kFirstSlideTime).Ease(Ease::BackInOut);
  }
}

void GameMapUI::SetChallengeButtons(const ListOf<ChallengeData>& list) {
  for (std::size_t i = 0; i < m_trophyButtons.size(); ++i) {
    const auto& trophy = m_trophyButtons[i];
    const auto data = At(list, i);
    trophy->m_action = {this, &GameMapUI::OnTrophyButtonClick};
    trophy->Host().SetActive(data && !data->m_isNew);
    if (trophy->Host().Active()) trophy->SetChallengeData(static_cast<int>(i), data);
  }
}

void GameMapUI::OnTrophyButtonClick(int index, std::shared_ptr<ChallengeData> data, Vector3 position) {
  HideHandTips();
  const float line = index >= 0 && index < 3 ? kLines[index] : 0;
  // It may still be on its way in.
  const Ref<SceneObject>& anchor = m_boy ? m_middleLeft : m_middleRight;
  position.x = anchor->Transform().LocalPosition().x + (m_boy ? kRestX : -kRestX);
  const float way = std::abs(position.x - m_challengesPopup->Host().Transform().LocalPosition().x);
  const float width = way - kTabReach;
  const auto show = [self = Ref<GameMapUI>(this), index, data, line, width, position] {
    self->m_recordIndex = index;
    self->m_challengesPopup->ShowPopup(data, {0, line, 0}, width, position, self->m_boy);
  };
  if (!m_challengesPopup->IsOpen()) {
    show();
  } else if (index == m_recordIndex) {
    m_challengesPopup->ClosePopup();
  } else {
    m_challengesPopup->ClosePopup(show);
  }
}

void GameMapUI::OnPanelClosed() {
  HideHandTips();
  m_recordIndex = -1;
}

void GameMapUI::ShowChallengePopup() {
  if (!m_trophyButtons.empty()) m_trophyButtons.front()->Click();
}

void GameMapUI::ShowRanking() {
  MivoLoad::Instantiate("Camera_Rank");
}

// ---- The tutorial's hand

void GameMapUI::PointAt(const SceneObject& target, Vector2 offset, bool showMask, float alpha) {
  m_handTips->SetActive(true);
  m_handTips->Transform().SetPosition(target.Transform().Position());
  m_handTips->Transform().SetLocalPosition(m_handTips->Transform().LocalPosition() + Vector3(offset, 0));
  m_mask->Host().SetActive(showMask);
  if (const auto& image = m_mask->Host().Get<Image>()) image->SetColour({0, 0, 0, std::max(alpha, 0.0f)});
  m_button = target.Get<ChallengeTrophyButton>();
  if (m_button) m_button->PlayTweenRotate();
}

void GameMapUI::SetHandOnTheTarget(std::string path, Vector2 /*offset*/, bool showMask) {
  if (const Ref<SceneObject> target = Scenes::Find(path)) PointAt(*target, Vector2(0), showMask, 0);
}

void GameMapUI::SetHandOnTheTargetRect(std::string path, Vector2 offset, Vector4 /*rect*/, bool showMask,
                                       float alpha) {
  isAtProfile_ = path.find("Profile") != std::string::npos;
  Ref<SceneObject> target;
  // The second place is the first one in a mirror.
  const std::size_t split = path.find('|');
  target = Scenes::Find(path.substr(0, split));
  if (!target && split != std::string::npos) {
    target = Scenes::Find(path.substr(split + 1));
    offset.x = -offset.x;
  }
  if (!target) return;
  if (path == kFirstGo) {
    RemoveParticle();
    m_particle = MivoLoad::Instantiate("EffectRoot", target->Parent()->Transform());
    if (m_particle) m_particle->Transform().SetLocalPosition(target->Transform().LocalPosition());
  }
  PointAt(*target, offset, showMask, alpha);
}

void GameMapUI::RemoveParticle() {
  if (m_particle) Destroy(m_particle);
  m_particle = nullptr;
}

void GameMapUI::HideHandTips() {
  SetActive(m_handTips, false);
  RemoveParticle();
  if (m_button) m_button->StopTweenRotate();
  m_button = nullptr;
}

void GameMapUI::OnMaskClick() {
  if (isAtProfile_ || !m_show) {
    SetActive(m_handTips, false);
    m_mask->Host().SetActive(false);
  }
  if (!isAtProfile_ && !std::exchange(m_show, true)) ShowChallengePopup();
  FTUEHandCircleEvent::EndRunning();
  FTUEHandRectEvent::EndRunning();
}

}  // namespace Game
