#include "game/map/ProfilePopup.h"

#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CharacterImageGraber.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLoad.h"
#include "studio/MivoMainController.h"
#include "studio/MivoSprite.h"
#include "studio/MivoUINormalButton.h"

namespace Game {
namespace {

constexpr float kScaleTime = 0.5f;
constexpr std::size_t kLongestName = 12;  // bytes
constexpr float kAboveKeyboard = 70;

std::size_t BytesOf(char32_t character) {
  return character < 0x80 ? 1 : character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
}

std::string OtherRolePicture(const GameGlobalData& data) {
  return data.CurRoleIsGirl() ? "Sprite/role_boy" : "Sprite/role_girl";
}

}  // namespace

// ---- ShapingNamePopup

void ShapingNamePopup::Members(MemberList& list) {
  GameView::Members(list);
  list("scaleParent", m_ScaleParent);
  list("inputField", m_InputField);
  list("grayButton", grayButton);
}

void ShapingNamePopup::AddListeners() {
  GameView::AddListeners();
  buttonClickSignal->AddListener(this, &ShapingNamePopup::OnUIButtonClick);
}

void ShapingNamePopup::RemoveListeners() {
  buttonClickSignal->RemoveListener(this, &ShapingNamePopup::OnUIButtonClick);
  GameView::RemoveListeners();
}

void ShapingNamePopup::OnStarted() {
  GameView::OnStarted();
  m_InputField->Ended().Add(this, &ShapingNamePopup::LockInput);
  m_InputField->SetValidator([](const std::string& text, int /*index*/, char32_t character) {
    return text.size() + BytesOf(character) <= kLongestName ? character : U'\0';
  });
  if (Host().Get<CommonGenericPopup>()) ShowName();
}

void ShapingNamePopup::ShowName() {
  m_InputField->SetText(recordStateModel->GetRoleNameByRoleID(roleStateModel->curGameRoleId()));
  LockInput(m_InputField->Text());
}

void ShapingNamePopup::ShowPopup() {
  m_ScaleParent->Transform().SetLocalScale(Vector3(0));
  Host().SetActive(true);
  ShowName();
  Tween::CancelAll(m_ScaleParent);
  Tween::Scale(m_ScaleParent, Vector3(1), kScaleTime).Ease(Ease::SineInOut).RealTime();
}

void ShapingNamePopup::ClosePopup() {
  m_InputField->End();
  if (const auto popup = Host().Get<CommonGenericPopup>()) return popup->CloseBtnClick();
  Tween::CancelAll(m_ScaleParent);
  Tween::Scale(m_ScaleParent, Vector3(0), kScaleTime)
      .Ease(Ease::SineInOut)
      .RealTime()
      .OnEnd([object = Ref<SceneObject>(Host())] { object->SetActive(false); });
}

void ShapingNamePopup::LockInput(std::string text) {
  if (grayButton) grayButton->SetActive(text.empty());
}

void ShapingNamePopup::OnFrame() {
  m_ScaleParent->Transform().SetLocalPosition({0, m_InputField->Editing() ? kAboveKeyboard : 0, 0});
}

void ShapingNamePopup::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (!Host().ActiveInHierarchy() || !button) return;
  const std::string key = button->ButtonKey();
  if (key == "AllowEdit") m_InputField->Begin();
  if (key == "ClosePopup") ClosePopup();
  if (key != "NameOk" || m_InputField->Text().empty()) return;
  const std::string name = m_InputField->Text();
  ClosePopup();
  recordStateModel->SetRecordRoleName(roleStateModel->curGameRoleId(), name);
  shapingNameChangeSignal->Dispatch(name);
}

// ---- ProfilePopup

void ProfilePopup::Members(MemberList& list) {
  CommonGenericPopup::Members(list);
  list("name", m_name);
  list("rank", m_rank);
  list("fans", m_fans);
  list("won", m_winText);
  list("played", m_allText);
  list("head", m_HeadIcon);
  list("headBackground", m_headBg);
  list("buttonIcon", m_buttonIcon);
  list("namePopup", m_shapingNamePopup);
  list("hand", m_handTips);
}

void ProfilePopup::AddListeners() {
  CommonGenericPopup::AddListeners();
  shapingNameChangeSignal->AddListener(this, &ProfilePopup::ChangeName);
  switchCharacterSignal->AddListener(this, &ProfilePopup::SwitchCharacter);
}

void ProfilePopup::RemoveListeners() {
  shapingNameChangeSignal->RemoveListener(this, &ProfilePopup::ChangeName);
  switchCharacterSignal->RemoveListener(this, &ProfilePopup::SwitchCharacter);
  CommonGenericPopup::RemoveListeners();
}

void ProfilePopup::OnStarted() {
  CommonGenericPopup::OnStarted();
  const GameRecordStateModel& record = *recordStateModel;
  ChangeName(record.GetRoleNameByRoleID(globalData->CurGameRoleId()));
  m_rank->SetText("Lv." + std::to_string(record.CharacterLastIndex()));
  m_fans->SetText(std::to_string(record.CharacterFans()));
  m_winText->SetText(std::to_string(record.contestWinCount()));
  m_allText->SetText(std::to_string(record.contestWinCount() + record.contestLoseCount()));
}

void ProfilePopup::OnActivated() {
  CommonGenericPopup::OnActivated();
  if (auto head = CharacterImageGraber::Instance()->GrabSprite()) m_HeadIcon->SetSprite(std::move(head));
}

void ProfilePopup::ShowPopup() {
  m_shapingNamePopup->Host().SetActive(false);
  CommonGenericPopup::ShowPopup();
  FreshButton();
  m_handTips->SetActive(std::exchange(globalData->GuideSwitchCharacter, false));
}

void ProfilePopup::FreshButton() {
  MivoSprite::SetSprite(*m_buttonIcon, OtherRolePicture(*globalData));
  const bool isGirl = globalData->CurRoleIsGirl();
  MivoSprite::SetSprite(*m_headBg,
                        isGirl ? "ui/panels/portrait-girl-262x300" : "ui/panels/portrait-boy-262x300");
}

void ProfilePopup::ChangeName(const std::string& name) {
  m_name->SetText(name);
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
  if (std::exchange(isSwitching_, false)) return switchCharacterSignal->Dispatch("", "");
  FTUEHandCircleEvent::EndRunning();
  FTUEHandRectEvent::EndRunning();
  ShowTrophyAnim = false;
  CommonGenericPopup::ClosePopup();
}

void ProfilePopup::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  m_handTips->SetActive(false);
  const std::string key = button ? button->ButtonKey() : "";
  if (key == "SwithGender") MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  if (key == "ModifyName") m_shapingNamePopup->ShowPopup();
  CommonGenericPopup::OnUIButtonClick(button);
}

void ProfilePopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  CommonGenericPopup::OnButtonClickWithButtonName(buttonName);
  if (buttonName == "changename") MivoMainController::ShowPopup("popups/ShapingNamePopup");
}

bool ProfilePopup::OnBackButtonPress() {
  if (!m_shapingNamePopup->Host().Active()) return CommonGenericPopup::OnBackButtonPress();
  if (MivoMainController::Instance()->TouchEnable()) m_shapingNamePopup->ClosePopup();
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
  const int wins = recordStateModel->contestWinCount();
  icon_->SetActive(wins >= count_);
  if (wins != count_ || !ProfilePopup::ShowTrophyAnim) return;
  MivoLoad::InstantiateOrCreate("Trophyeffect", Host().Transform())->SetSiblingIndex(0);
  MivoAudio::PlaySound("sound_effect/achieve_one_achievement");
}

// ---- SwitchRolePopup

void SwitchRolePopup::Members(MemberList& list) {
  CommonGenericPopup::Members(list);
  list("role", role_);
}

void SwitchRolePopup::OnStarted() {
  CommonGenericPopup::OnStarted();
  if (role_) MivoSprite::SetSprite(*role_, OtherRolePicture(*globalData));
}

void SwitchRolePopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName == "SwitchRole") _SelectedRole = true;
  if (buttonName == "SwitchRole" || buttonName == "ClosePopup") CloseBtnClick();
  CommonGenericPopup::OnButtonClickWithButtonName(buttonName);
}

void SwitchRolePopup::ClosePopup() {
  if (_SelectedRole) switchCharacterSignal->Dispatch("", "");
  CommonGenericPopup::ClosePopup();
}

}  // namespace Game
