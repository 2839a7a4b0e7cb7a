// What a challenge is about, beside its opponent's tab on the map: who, where, and the activities on the way
// to the battle. To open it makes the challenge the present one.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/ui/Groups.h"
#include "game/common/ChallengePanel.h"
#include "studio/screens/TouchLock.h"

namespace Game {

// A star that is won or not.
class ChallengesPopupStar : public GameView {
 public:
  void SetStarActive(bool active) { star_->SetActive(active); }
  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> star_;  // before its dark ground
};

// A line with a task's name.
class ChallengesPopupTask : public GameView {
 public:
  void SetText(const std::string& text) { taskName_->SetText(text); }
  void Members(MemberList& list) override;

 private:
  Ref<Label> taskName_;
};

class ChallengesPopupUI : public ChallengeTasksView {
 public:
  // Called at every close, whoever asked for it.
  Callback<> m_closeAction;

  bool IsOpen() const { return active_; }
  // From the middle of the tab to the panel's two edges.
  float NearEdge() const;
  float FarEdge() const;
  // "linePosition" and "width" are those of the line to the tab; the popup grows out of "position" and stays
  // close to it, so that the one who is challenged is seen, too.
  void ShowPopup(const std::shared_ptr<ChallengeData>& data, Vector3 linePosition, float width,
                 Vector3 position, bool boy);
  // The action follows once it has gone.
  void ClosePopup(Callback<> showPopup = nullptr);
  // Unseen while somebody speaks in front of it. It stays open and in its place.
  void SetVisible(bool visible);

  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  bool OnBackButtonPress() override;
  void OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) override;

 private:
  void InitUI(const ChallengeData& data);
  void SetChallengerInfo(const ChallengeData& data);
  void Move(Vector3 place, float size, Callback<> then);

  Ref<SceneObject> scaleParent_, line_;
  Ref<FadeGroup> fade_;
  Ref<Label> challengerName_, rankingText_, winBattleText_;
  Ref<Image> headBg_, head_, locationSpr_;

  Vector3 position_{0};  // where it came from
  bool active_ = false;
  std::optional<TouchLock> touchLock_;
};

}  // namespace Game
