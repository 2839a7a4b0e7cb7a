// The map's interface: the way to each activity, the open challenges, the first choice of a character, and
// the tutorial's hand.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/TextureImage.h"
#include "game/common/ChallengeTrophyButton.h"
#include "game/map/ChallengesPopupUI.h"
#include "game/map/GameMapLayout.h"
#include "game/map/GameMapViews.h"
#include "game/progress/RoleData.h"
#include "game/tutorial/StoryHand.h"

namespace Game {

enum class ESelectType { Gender, Role };
BOOST_DESCRIBE_ENUM(ESelectType, Gender, Role)

class GameMapUI : public GameView {
 public:
  // ---- Layers: the map, a close look at the character, and the first choice

  void ShowBase(bool show);
  void ShowTop(bool show);
  bool CheckTopIsShow() const { return top_ && top_->Active(); }
  bool CheckBaseIsShow() const { return base_ && base_->Active(); }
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

  // Of all ways to activities.
  void UpateSceneLock();

  // A popup that takes itself away.
  void ShowRanking();
  // That, another popup or a message lies over the map: nobody sees what it points out.
  bool IsCovered() const;

  // ---- The characters

  // Puts the marker so far beside a place in the world. The map starts without it.
  void SetStarPosition(Vector3 position, Vector3 offset);
  // Pictures of them that lie in the map and in the close look.
  void SetRenderTexture(std::shared_ptr<Texture> baseTexture, std::shared_ptr<Texture> topTexture);
  Vector3 GetRenderTextureLocalPosition() const;
  // Above a place in the scene, from the middle of the interface.
  Vector3 TransferPosition(Vector3 position) const;

  // ---- The tutorial's hand

  void SetHandOnTheTarget(std::string path, Vector2 offset, bool showMask);
  void SetHandOnTheTargetRect(std::string path, Vector2 offset, Vector4 rect, bool showMask, float alpha);
  void HideHandOnTheTarget(std::string path);
  void HideHandTips();
  bool HandPoints() const { return hand_->Host().Active(); }
  // It does, or a challenge is open and shows what is next.
  bool IsGuiding() const;
  // The one to go on with, or none.
  Ref<ChallengeTrophyButton> FirstChallenge() const;
  // The button in an open challenge that leads on, or none.
  Ref<SceneObject> NextWay() const;

  void OnStarted() override;
  void OnFrame() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 private:
  void SetSide(bool boy);
  void SwithSide(bool boy);
  void SlideIn();
  // Where they stand, from the middle of the screen.
  float TabX() const;
  void PlayTrophyAnim(const ListOf<ChallengeData>& list);
  void OnTrophyButtonClick(int index, std::shared_ptr<ChallengeData> data, Vector3 position);
  void PointAt(const Ref<SceneObject>& target, Vector2 offset, bool showMask, float alpha);
  // The hand does, or did when it last pointed.
  bool PointsAtProfile() const { return hand_->Target() == profile_; }
  bool IsTapped(const SceneObject& thing) const;
  void Press();
  void OnMaskClick();
  void OnPanelClosed();
  void RemoveParticle();

  Inject<GameGlobalData> globalData_{this};

  Ref<GameMapLayout> layout_;
  Ref<SceneObject> base_, top_;
  Ref<SceneObject> selection_, selectGender_, selectRole_;
  std::vector<Ref<Image>> images_;  // name plates
  std::vector<Ref<Label>> texts_;
  Ref<SceneObject> roleButton_;    // beside the character in front
  Ref<SceneObject> switchButton_;  // beside the character behind
  Ref<ChallengesPopupUI> challengesPopup_;
  std::vector<Ref<ChallengeTrophyButton>> trophyButtons_;
  Ref<SceneObject> middleRight_, middleLeft_;
  Ref<StoryHand> hand_;
  Ref<Button> mask_;
  Ref<SceneObject> profile_, video_;
  Ref<SceneObject> ranking_;  // while it is open
  Ref<UiRect> shelf_;         // on which the video button lies, and others
  Ref<Image> headGraber_;
  Ref<SceneObject> star_;                    // the marker
  std::vector<Ref<SceneObject>> corners_;    // what gives way to words
  bool isTalking_ = false, isBusy_ = false;  // somebody is; or a challenge is open
  bool givesHints_ = true;
  Ref<TextureImage> renderTexture_, baseTexture_;
  Ref<Camera> sceneCamera_;

  Ref<SceneObject> particle_;          // beside the way to a task
  Ref<ChallengeTrophyButton> button_;  // at which the hand points
  Vector2 landed_{0};                  // where the last finger did
  Ref<SceneObject> tapped_;            // what somebody spoke of, if a tap on it ended the talk
  bool isAtPicture_ = false;           // the hand is at the profile, and the first opponent out of its way
  bool show_ = false;                  // a tap on the mask has opened the first challenge
  bool boy_ = false;                   // the tabs stand on his side
  int recordIndex_ = -1;               // of the open challenge
};

}  // namespace Game
