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
#include "studio/MivoUISelectableButton.h"

namespace Game {

struct GameVideoData;

// The ranking has closed.
struct RankPopupCloseSignal : Signal<> {};

class RankItemButton : public RankRow {
 public:
  static Ref<RankItemButton> Create(const Ref<Transform>& parent, const RankCharacterData& data);

  void Members(MemberList& list) override;

 protected:
  std::string MedalOf(int place) const override;
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  void SetData(const RankCharacterData& data);
  // The player's battle for all to see; without one there is no button.
  void SetVideo(const std::string& record);
  void OnVideoButtonClick(Ref<MivoUINormalButton> button);

  Inject<GameVideoRecordModel> recordModel{this};

  Ref<Image> headIcon, headBg;  // the player's portrait, and what others show
  Ref<Label> nameText, scoreText;
  Ref<MivoUINormalButton> videoButton;
  Ref<SceneObject> videoNew;  // it was not looked at yet
  std::shared_ptr<GameVideoData> m_SelfVideoData;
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

  Ref<SceneObject> m_UpScore;  // blinks
  Ref<Image> m_FlagImage;
  Ref<Label> m_CountryText, m_ScoreText;
};

// Notes every five minutes that the ranking is open.
class RankRecordTimeView : public GameView {
 public:
  void OnStarted() override;

 private:
  Routine StartRecordTime();

  Inject<GameTimeRecordStateModel> recordStateModel{this};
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
  // Gives the player's place in it.
  Routine LoadRankItems(int* own);
  Routine DoHandTips();
  // The first, third and fourth battle each have their story of the ranking.
  void ShowRankStory();
  void Celebrate();
  void InitDebugModeItems();
  void ShowPage(bool hasCountries);
  Routine ShowCountries();
  Routine LoadCountryItems(int last);
  void ClosePopup();

  Inject<GameRecordStateModel> recordStateModel{this};
  Inject<GameCountryScoreStateModel> countryScores{this};
  Inject<RankCharacterDataView> rankView{this};
  Inject<RankPopupCloseSignal> rankCloseSignal{this};
  Inject<MivoUIButtonClickSignal> buttonClickSignal{this};

  Ref<SceneObject> m_ScaleParent, m_Origin;  // what grows, and where from
  float m_AnimDuration = 0.8f;
  Ref<RankList> fans_, countries_;
  Ref<MivoUISelectableButton> fansTab_, countriesTab_;
  Ref<SceneObject> m_ftueFlag, handTip;
  // Which points the countries have won, for developers. Their button is there when there are any.
  Ref<SceneObject> debugButton_, m_DebugModePanel, debugRows_;
  bool m_enableClose = false, isClosing_ = false;
};

// A plain ranking, in which the player is always the first.
class RankPopup : public CommonGenericPopup {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Routine LoadItems();

  Inject<GameRecordStateModel> recordStateModuel{this};

  Ref<RankList> list_;
};

}  // namespace Game
