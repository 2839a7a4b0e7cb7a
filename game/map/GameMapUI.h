// The map's interface: the way to each activity, the open challenges, the first choice of a character, and
// the tutorial's hand.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "game/common/ChallengeTrophyButton.h"
#include "game/map/ChallengesPopupUI.h"
#include "game/map/GameMapViews.h"
#include "game/progress/RoleData.h"

namespace Game {

enum class ESelectType { Gender, Role };
BOOST_DESCRIBE_ENUM(ESelectType, Gender, Role)

class GameMapUI : public GameView {
 public:
  // ---- Layers: the map, a close look at the character, and the first choice

  void ShowBase(bool show);
  void ShowTop(bool show);
  bool CheckTopIsShow() const { return m_top && m_top->Active(); }
  bool CheckBaseIsShow() const { return m_base && m_base->Active(); }
  void ShowSelection(bool show, ESelectType selectType = ESelectType::Gender, bool girl = true,
                     const RoleData::Presets* names = nullptr);

  void SwitchHead();
  void SetHeadActive(bool active);
  void SetVideoButtonActive(bool active);
  void SetGraber(std::shared_ptr<Sprite> sprite);

  // ---- Challenges

  void OnLoadFinish(bool boy);
  // The tabs slide over to the other side, or just stand there.
  void SwitStartSide(bool girl, bool tween);
  // Without the new ones: these slide in when the map has opened.
  void SetChallengeButtons(const ListOf<ChallengeData>& list);
  void ShowChallengePopup();

  // A popup that takes itself away.
  void ShowRanking();

  // ---- The tutorial's hand

  void SetHandOnTheTarget(std::string path, Vector2 offset, bool showMask);
  void SetHandOnTheTargetRect(std::string path, Vector2 offset, Vector4 rect, bool showMask, float alpha);
  void HideHandTips();

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void SetSide(bool boy);
  void SwithSide(bool boy);
  void SlideIn();
  void PlayTrophyAnim(const ListOf<ChallengeData>& list);
  void OnTrophyButtonClick(int index, std::shared_ptr<ChallengeData> data, Vector3 position);
  void PointAt(const SceneObject& target, Vector2 offset, bool showMask, float alpha);
  void OnMaskClick();
  void OnPanelClosed();
  void RemoveParticle();

  Inject<GameGlobalData> m_globalData{this};

  Ref<SceneObject> m_base, m_top;
  Ref<SceneObject> m_selection, m_selectGender, m_selectRole;
  std::vector<Ref<Image>> m_images;  // name plates
  std::vector<Ref<Label>> m_texts;
  Ref<Transform> m_roleButton;
  Ref<SceneObject> m_switchButton;  // beside the character behind
  Ref<ChallengesPopupUI> m_challengesPopup;
  std::vector<Ref<ChallengeTrophyButton>> m_trophyButtons;
  Ref<SceneObject> m_middleRight, m_middleLeft;
  Ref<SceneObject> m_handTips;
  Ref<Button> m_mask;
  Ref<SceneObject> m_profile, m_video;
  Ref<Image> m_headGraber;

  Ref<SceneObject> m_particle;          // beside the way to a task
  Ref<ChallengeTrophyButton> m_button;  // at which the hand points
  bool isAtProfile_ = false;            // the hand is
  bool m_show = false;                  // a tap on the mask has opened the first challenge
  bool m_boy = false;                   // the tabs stand on his side
  int m_recordIndex = -1;               // of the open challenge
};

}  // namespace Game
