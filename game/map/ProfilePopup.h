// Who the player is: portrait, name, fans, battles and trophies; and the popups to change the name and to
// play the other character.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/common/CommonGenericPopup.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/MapSignals.h"

namespace Game {

// The field for a new name: inside the profile, or a popup of its own.
class ShapingNamePopup : public GameView {
 public:
  void ShowPopup();
  void ClosePopup();

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void OnUIButtonClick(Ref<MivoUINormalButton> button);
  void LockInput();
  void ShowName();
  void TakeName(std::string name);
  // Where the keyboard covers nothing, nobody has to touch the field first.
  void AwaitTyping();

  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};
  Inject<ShapingNameChangeSignal> shapingNameChangeSignal_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GameRoleStateModel> roleStateModel_{this};

  Ref<SceneObject> scaleParent_;
  Ref<TextInput> inputField_;
  Ref<SceneObject> grayButton_;  // instead of the one that takes the name
  bool isClosing_ = false;       // and feels no taps
};

class ProfilePopup : public CommonGenericPopup {
 public:
  // The trophy that was won just now is to be celebrated.
  static inline bool ShowTrophyAnim = false;

  void ShowPopup() override;
  // Plays the other character from now on, without asking.
  void SwitchGender();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void ClosePopup() override;
  void OnUIButtonClick(Ref<MivoUINormalButton> button) override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;
  bool OnBackButtonPress() override;

 private:
  void FreshButton();
  void ChangeName(const std::string& name);
  void SwitchCharacter(const std::string& id, const std::string& name);

  Inject<GameGlobalData> globalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<SwitchCharacterSignal> switchCharacterSignal_{this};
  Inject<ShapingNameChangeSignal> shapingNameChangeSignal_{this};

  Ref<Label> name_, rank_, fans_, winText_, allText_;
  Ref<SceneObject> better_;  // beside a place that the last look at the ranking has not shown yet
  Ref<Image> headBg_, buttonIcon_;
  Ref<ShapingNamePopup> shapingNamePopup_;
  Ref<SceneObject> handTips_;
  bool isSwitching_ = false;  // once it has closed
};

// A trophy for so many battles won. Below that number its place is empty.
class ProfileTrophy : public GameView {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<GameRecordStateModel> recordStateModel_{this};

  Ref<SceneObject> icon_;
  int count_ = 0;
};

// Asks before the other character is played.
class SwitchRolePopup : public CommonGenericPopup {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void ClosePopup() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  Inject<SwitchCharacterSignal> switchCharacterSignal_{this};
  Inject<GameGlobalData> globalData_{this};

  Ref<Image> role_;        // the one who would be played
  Ref<Image> now_, next_;  // what the two stand before
  bool selectedRole_ = false;
};

}  // namespace Game
