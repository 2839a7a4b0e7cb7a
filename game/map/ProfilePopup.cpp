#include "game/map/ProfilePopup.h"

#include <utility>

#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/view/Text.h"
#include "game/common/OneLine.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kPopupTime = 0.5f;
constexpr int kLongestName = 12;  // letters
constexpr float kAboveKeyboard = 70;

// In letters: signs of Japanese, Chinese and Korean take the room of two.
int LengthOf(std::string_view text) {
  constexpr char32_t kFirstWide = 0x2E80;
  int length = 0;
  while (!text.empty()) length += TakeCharacter(text) < kFirstWide ? 1 : 2;
  return length;
}

// Blanks alone would leave the child without a name. These are all that the fonts have.
bool IsName(std::string_view text) {
  constexpr std::u32string_view kBlanks = U" \u00A0\u2002\u2003\u3000\uFFA0";
  while (!text.empty())
    if (kBlanks.find(TakeCharacter(text)) == kBlanks.npos) return true;
  return false;
}

// A field to stand before, in a girl's or a boy's colour.
std::string FieldFor(bool isGirl) {
  return isGirl ? "ui/panels/portrait-girl-262x300" : "ui/panels/portrait-boy-262x300";
}

std::string OtherRolePicture(const GameGlobalData& data) {
  return data.CurRoleIsGirl() ? "Sprite/role_boy" : "Sprite/role_girl";
}

}  // namespace

// ---- ShapingNamePopup

void ShapingNamePopup::Members(MemberList& list) {
  GameView::Members(list);
  list("scaleParent", scaleParent_);
  list("inputField", inputField_);
  list("grayButton", grayButton_);
}

void ShapingNamePopup::AddListeners() {
  GameView::AddListeners();
  Listen(buttonClickSignal_, &ShapingNamePopup::OnUIButtonClick);
}

void ShapingNamePopup::OnStarted() {
  GameView::OnStarted();
  if (Input::HasKeyboard()) inputField_->Entered().Add(this, &ShapingNamePopup::TakeName);
  // A phone's keyboard offers little pictures, too. A name of these alone would not be seen anywhere.
  inputField_->SetValidator([](const std::string& text, int /*index*/, char32_t character) {
    std::string longer = text;
    AppendCharacter(longer, character);
    return CanShow(character) && LengthOf(longer) <= kLongestName ? character : U'\0';
  });
  if (Host().Get<CommonGenericPopup>()) ShowName();
}

void ShapingNamePopup::ShowName() {
  inputField_->SetText(recordStateModel_->GetRoleNameByRoleID(roleStateModel_->curGameRoleId()));
  LockInput();
  AwaitTyping();
}

void ShapingNamePopup::AwaitTyping() {
  if (Input::HasKeyboard()) inputField_->Begin();
}

void ShapingNamePopup::ShowPopup() {
  isClosing_ = false;
  scaleParent_->Transform().SetLocalScale(Vector3(0));
  Host().SetActive(true);
  ShowName();
  Tween::CancelAll(scaleParent_);
  Tween::Scale(scaleParent_, Vector3(1), kPopupTime).Ease(Ease::SineInOut).RealTime();
}

void ShapingNamePopup::ClosePopup() {
  isClosing_ = true;
  inputField_->End();
  if (const auto popup = Host().Get<CommonGenericPopup>()) return popup->CloseBtnClick();
  Tween::CancelAll(scaleParent_);
  Tween::Scale(scaleParent_, Vector3(0), kPopupTime)
      .Ease(Ease::SineInOut)
      .RealTime()
      .OnEnd([object = Ref<SceneObject>(Host())] { object->SetActive(false); });
}

void ShapingNamePopup::LockInput() {
  if (grayButton_) grayButton_->SetActive(!IsName(inputField_->Text()));
}

// A finger ends the typing where it lands: what it has landed on stays below it.
void ShapingNamePopup::OnFrame() {
  LockInput();
  if (!inputField_->Editing() && !Input::Touches().empty()) return;
  const bool isCovered = inputField_->Editing() && !Input::HasKeyboard();
  scaleParent_->Transform().SetLocalPosition({0, isCovered ? kAboveKeyboard : 0, 0});
}

void ShapingNamePopup::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (!Host().ActiveInHierarchy() || isClosing_) return;
  const std::string key = button->ButtonKey();
  if (key == "AllowEdit") inputField_->Begin();
  if (key == "ClosePopup") ClosePopup();
  if (key == "NameOk") TakeName(inputField_->Text());
}

void ShapingNamePopup::TakeName(std::string name) {
  if (!IsName(name)) return AwaitTyping();
  ClosePopup();
  recordStateModel_->SetRecordRoleName(roleStateModel_->curGameRoleId(), name);
  shapingNameChangeSignal_->Dispatch(name);
}

// ---- ProfilePopup

void ProfilePopup::Members(MemberList& list) {
  CommonGenericPopup::Members(list);
  list("name", name_);
  list("rank", rank_);
  list("better", better_);
  list("fans", fans_);
  list("won", winText_);
  list("played", allText_);
  list("headBackground", headBg_);
  list("buttonIcon", buttonIcon_);
  list("namePopup", shapingNamePopup_);
  list("hand", handTips_);
}

void ProfilePopup::AddListeners() {
  CommonGenericPopup::AddListeners();
  Listen(shapingNameChangeSignal_, &ProfilePopup::ChangeName);
  Listen(switchCharacterSignal_, &ProfilePopup::SwitchCharacter);
}

void ProfilePopup::OnStarted() {
  CommonGenericPopup::OnStarted();
  const GameRecordStateModel& record = *recordStateModel_;
  ChangeName(record.GetRoleNameByRoleID(globalData_->CurGameRoleId()));
  rank_->SetText(std::to_string(record.PlaceOfFans()));
  better_->SetActive(record.PlaceOfFans() < record.CharacterLastIndex());
  WriteInOneLine(*fans_, MivoLocalization::Number(record.CharacterFans()), 34);
  winText_->SetText(std::to_string(record.contestWinCount()));
  allText_->SetText(std::to_string(record.contestWinCount() + record.contestLoseCount()));
}

void ProfilePopup::ShowPopup() {
  shapingNamePopup_->Host().SetActive(false);
  CommonGenericPopup::ShowPopup();
  FreshButton();
  handTips_->SetActive(std::exchange(globalData_->GuideSwitchCharacter, false));
}

void ProfilePopup::FreshButton() {
  MivoSprite::SetSprite(*buttonIcon_, OtherRolePicture(*globalData_));
  MivoSprite::SetSprite(*headBg_, FieldFor(globalData_->CurRoleIsGirl()));
}

void ProfilePopup::ChangeName(const std::string& name) {
  WriteInOneLine(*name_, name, 40);
}

// The character that it shows is no longer played.
void ProfilePopup::SwitchCharacter(const std::string& /*id*/, const std::string& /*name*/) {
  ClosePopup();
}

// The map switches, as it does for whoever asks. The popup has closed by then.
void ProfilePopup::SwitchGender() {
  isSwitching_ = true;
  CloseBtnClick();
}

void ProfilePopup::ClosePopup() {
  // The signal comes back as a call of this.
  if (std::exchange(isSwitching_, false)) return switchCharacterSignal_->Dispatch("", "");
  FTUEHandCircleEvent::EndRunning();
  FTUEHandRectEvent::EndRunning();
  ShowTrophyAnim = false;
  CommonGenericPopup::ClosePopup();
}

void ProfilePopup::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  handTips_->SetActive(false);
  CommonGenericPopup::OnUIButtonClick(button);
}

void ProfilePopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  CommonGenericPopup::OnButtonClickWithButtonName(buttonName);
  if (buttonName == "SwithGender")
    MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  if (buttonName == "ModifyName") shapingNamePopup_->ShowPopup();
  if (buttonName == "changename") MivoMainController::ShowPopup("popups/ShapingNamePopup");
}

bool ProfilePopup::OnBackButtonPress() {
  if (!shapingNamePopup_->Host().Active()) return CommonGenericPopup::OnBackButtonPress();
  if (MivoMainController::Instance()->TouchEnable()) shapingNamePopup_->ClosePopup();
  return true;
}

// ---- ProfileTrophy

void ProfileTrophy::Members(MemberList& list) {
  GameView::Members(list);
  list("icon", icon_);
  list("count", count_);
}

void ProfileTrophy::OnStarted() {
  GameView::OnStarted();
  const int wins = recordStateModel_->contestWinCount();
  icon_->SetActive(wins >= count_);
  if (wins != count_ || !ProfilePopup::ShowTrophyAnim) return;
  MivoLoad::InstantiateOrCreate("Trophyeffect", Host().Transform())->SetSiblingIndex(0);
  MivoAudio::PlaySound("sound_effect/achieve_one_achievement");
}

// ---- SwitchRolePopup

void SwitchRolePopup::Members(MemberList& list) {
  CommonGenericPopup::Members(list);
  list("role", role_);
  list("now", now_);
  list("next", next_);
}

void SwitchRolePopup::OnStarted() {
  CommonGenericPopup::OnStarted();
  if (role_) MivoSprite::SetSprite(*role_, OtherRolePicture(*globalData_));
  const bool isGirl = globalData_->CurRoleIsGirl();
  if (now_) MivoSprite::SetSprite(*now_, FieldFor(isGirl));
  if (next_) MivoSprite::SetSprite(*next_, FieldFor(!isGirl));
}

void SwitchRolePopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName == "SwitchRole") selectedRole_ = true;
  if (buttonName == "SwitchRole" || buttonName == "ClosePopup") CloseBtnClick();
  CommonGenericPopup::OnButtonClickWithButtonName(buttonName);
}

void SwitchRolePopup::ClosePopup() {
  if (selectedRole_) switchCharacterSignal_->Dispatch("", "");
  CommonGenericPopup::ClosePopup();
}

}  // namespace Game
