// The fans ranking: fifty dancers, and the player among them; and on a second page the countries.
//
// The template "Camera_Rank" opens by itself and takes itself away. While its "FTUEFlag" is active, stories
// wait.
#pragma once

#include "engine/injection/Signal.h"
#include "game/common/CommonGenericPopup.h"
#include "game/map/RankList.h"
#include "game/progress/CountryScores.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/GameVideoRecordModel.h"
#include "game/progress/RankCharacterDataView.h"
#include "game/progress/SmallStateModels.h"
#include "scenes-ui/BackButtonView.h"
#include "studio/widgets/MivoUISelectableButton.h"

namespace Game {

struct GameVideoData;

// The ranking has closed.
struct RankPopupCloseSignal : Signal<> {};

class RankItemButton : public RankRow {
 public:
  static Ref<RankItemButton> Create(const Ref<Transform>& parent, const RankCharacterData& data);
  void UpdateName(const std::string& name);

  void Members(MemberList& list) override;

 protected:
  std::string MedalOf(int place) const override;
  void AddListeners() override;

 private:
  void SetData(const RankCharacterData& data);
  // The player's battle for all to see; without one there is no button.
  void SetVideo(const std::string& record);
  void OnVideoButtonClick(Ref<MivoUINormalButton> button);

  Inject<GameVideoRecordModel> recordModel_{this};

  Ref<Image> headIcon_, headBg_;  // the player's portrait, and what others show
  Ref<Label> nameText_, scoreText_;
  Ref<MivoUINormalButton> videoButton_;
  Ref<SceneObject> videoNew_;  // it was not looked at yet
  std::shared_ptr<GameVideoData> selfVideoData_;
};

class CountryItemButtton : public RankRow {
 public:
  static Ref<CountryItemButtton> Create(const Ref<Transform>& parent, const CountryData& data);

  void ShowUp() override;
  void Members(MemberList& list) override;

 protected:
  std::string MedalOf(int place) const override;

 private:
  void SetData(const CountryData& data);

  Ref<SceneObject> upScore_;  // blinks
  Ref<Image> flagImage_;
  Ref<Label> countryText_, scoreText_;
};

// Notes every five minutes that the ranking is open.
class RankRecordTimeView : public GameView {
 public:
  void OnStarted() override;

 private:
  Routine StartRecordTime();

  Inject<GameTimeRecordStateModel> recordStateModel_{this};
};

class RankPopupControl : public BackButtonView {
 public:
  void CloseBtnClick();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  bool OnBackButtonPress() override;

 private:
  void OnUIButtonClick(Ref<MivoUINormalButton> button);
  Routine Show();
  // With the player at this place.
  Routine LoadRankItems(int last);
  Routine DoHandTips();
  // Keeps that it was open after the first, third or fourth battle. No story reads it yet.
  void ShowRankStory();
  void Celebrate();
  void InitDebugModeItems();
  void ShowPage(bool hasCountries);
  Routine ShowCountries();
  Routine LoadCountryItems(int last);
  void ClosePopup();

  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GameCountryScoreStateModel> countryScores_{this};
  Inject<RankCharacterDataView> rankView_{this};
  Inject<RankPopupCloseSignal> rankCloseSignal_{this};
  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};

  Ref<SceneObject> scaleParent_, origin_;  // what grows, and where from
  float animDuration_ = 0.8f;
  Ref<RankList> fans_, countries_;
  Ref<MivoUISelectableButton> fansTab_, countriesTab_;
  Ref<SceneObject> ftueFlag_, handTip_;
  // Which points the countries have won, for developers. Their button is there when there are any.
  Ref<SceneObject> debugButton_, debugModePanel_, debugRows_;
  bool enableClose_ = false, isClosing_ = false;
};

// A plain ranking, in which the player is always the first.
class RankPopup : public CommonGenericPopup {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Routine LoadItems();

  Inject<GameRecordStateModel> recordStateModuel_{this};

  Ref<RankList> list_;
};

}  // namespace Game
