// The badge on an item of a list. It shows what opens the item: a video, coins, a level; or that it is
// locked. A tap on it asks for the video.
//
// Whoever makes the item hands over what its lock is, by InitState; until then the badge does nothing.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "scenes-ui/GameView.h"
#include "studio/records/IMivoLockableStateControl.h"
#include "studio/records/MivoLockableItem.h"
#include "studio/screens/MivoAdsControl.h"

namespace Tamsel {

class MivoLockableStateControl : public GameView, public IMivoLockableStateControl {
 public:
  // None: the item can be used.
  enum class LabelState { None, GetFree, Lock, Price, Level };
  BOOST_DESCRIBE_NESTED_ENUM(LabelState, None, GetFree, Lock, Price, Level)

  // Called after a video has opened the item.
  Event<> onTempUnlocked;

  virtual void InitState(const MivoLockableItemData& itemData, const Ref<IMivoLockStateModel>& model);
  virtual void UpdateState();
  LabelState State() const { return labelState_; }
  // What has a price is neither locked nor bought.
  bool IsLocked() const;
  bool IsPurchased() const { return labelState_ == LabelState::None; }
  // Nothing has to open this item before it is used. Many have no badge.
  static bool IsFree(const SceneObject& item);

  // A tap on the locked item.
  void TryUnlock();
  // True when the item could be bought. The coins are the caller's business.
  virtual bool Purchase();

  std::string GetRVKey() const override { return stateData_.itemId; }
  Ref<IMivoLockStateModel> StateModel() const override { return stateModel_; }
  void OnRvReleased() override;
  std::string FlurryKey() const;

  // The badges; each may be missing.
  const Ref<SceneObject>& GetFreeLabel() const { return getFreeLabel_; }
  const Ref<SceneObject>& LockLabel() const { return lockLabel_; }
  const Ref<SceneObject>& PriceLabel() const { return priceLabel_; }
  const Ref<SceneObject>& LevelLabel() const { return levelLabel_; }

  void Members(MemberList& list) override;

 protected:
  virtual void InitPriceLabel();
  virtual void InitLevelLabel();
  virtual LabelState GetLabelState() const;
  // Called whenever the state was looked at.
  virtual void SetState(LabelState /*state*/) {}
  virtual int GetGameLevel() const { return 1; }
  virtual void SetLevelState();

  void AddListeners() override;

  const MivoLockableItemData& StateData() const { return stateData_; }

  Inject<UpdateRvStatusSignal> refreshRvSignal_{this};

 private:
  void ShowOnly(const Ref<SceneObject>& label);

  MivoLockableItemData stateData_;
  Ref<IMivoLockStateModel> stateModel_;
  bool isInited_ = false;
  LabelState labelState_ = LabelState::None;
  Ref<SceneObject> getFreeLabel_, lockLabel_, priceLabel_, levelLabel_;
};

}  // namespace Tamsel
