// The badges on the items of the activities. A locked item asks for a video, and sparkles once it is open. An
// item with a bonus sends it to the bonus counter when it is used for the first time.
#pragma once

#include <vector>

#include "game/progress/GameGlobalData.h"
#include "game/progress/ProgressSignals.h"
#include "studio/widgets/MivoLockableStateControl.h"

namespace Orvane {
class MusicManager;
}

namespace Game {

class GameDebugSkipRVPopup;

class GameButtonStateControl : public MivoLockableStateControl {
 public:
  // Called whenever a video has opened the item.
  Callback<> OnReleased;
  // Whether that is seen and heard.
  bool PlayParticle = true;

  void InitState(const MivoLockableItemData& itemData, const Ref<IMivoLockStateModel>& model) override;
  LabelState CurLabelState() const { return State(); }

  // A tap on the item. True when it is closed: then it may ask for its video.
  bool Work();
  // For an item that opens with a video which was watched for another one.
  void TempUnlockWithOtherRV();
  void PlayReleasedEffect();
  // The item was used. A bonus on it counts once.
  virtual void OnBounsWork() {}

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

  Inject<GameGlobalData> gameGlobalData_{this};

 private:
  // True when the developer is asked instead.
  bool ShowSkipRVPopup();
  void OnSkipAnswer(bool isYes);
  void WorkProcess();
  void OnItemRvReleased();
  // The video is over, whatever came of it.
  void ResumeMusic();
  void Sparkle();

  Inject<MusicManager> musicManager_{this};

  Ref<GameDebugSkipRVPopup> watchRVConfirmPopup_;
  bool musicIsPaused_ = false;  // the player's own, until the video is over
};

class GameBounsButtonStateControl : public GameButtonStateControl {
 public:
  void OnBounsWork() override;
  void InitState(const MivoLockableItemData& itemData, const Ref<IMivoLockStateModel>& model) override;
  virtual void SetState(const MivoLockableItemData& itemData);
  virtual void ShowBonusEffect();

  const Ref<SceneObject>& BounsObj() const { return bounsObj_; }
  // The glow of what is spoken of.
  void Light(bool isOn) const;
  // For who shows it: how many bonuses the badge stands for, and what belongs to it.
  int BounsStateNum() const { return bounsStateNum_; }
  void SetBounsNum(int num) { bounsStateNum_ = num; }

  void Members(MemberList& list) override;

 protected:
  using MivoLockableStateControl::SetState;
  void AddListeners() override;
  // Only locked items have one, and each only once.
  bool HasBouns(const MivoLockableItemData& itemData);
  void Send(const Ref<SceneObject>& badge);

  Inject<IGameDB> gameDB_{this};
  Inject<GenerateBounsSingal> generateBounsSingal_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<FTUEShowEffectSignal> showEffectSignal_{this};

 private:
  void ShowEffect();

  Ref<SceneObject> bounsObj_;
  int bounsStateNum_ = 1;
};

// With several badges, each of which counts.
class GameMultiBounsButtonStateControl : public GameBounsButtonStateControl {
 public:
  void SetState(const MivoLockableItemData& itemData) override;
  void ShowBonusEffect() override;

  void Members(MemberList& list) override;

 protected:
  using GameBounsButtonStateControl::SetState;

 private:
  std::vector<Ref<SceneObject>> bounsButtonList_;
};

}  // namespace Game
