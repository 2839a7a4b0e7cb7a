#include "game/activities/photo/PhotoStudioPhotoPrefabView.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/device/Native.h"
#include "engine/device/PhoneNames.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "game/progress/MivoGcGpgsService.h"
#include "scenes-ui/AppModalView.h"
#include "studio/screens/TouchLock.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

// Under this name the photo comes to the player's pictures, too.
const std::string kPhotoName = "Tamsel_Glamora_PhotoStudio_Tamsel";

}  // namespace

void PhotoStudioPhotoPrefabView::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("photoImage", photoImage_);
  list("shareButton", shareButton_);
  list("savedMark", savedMark_);
  list("album", album_);
  list("caption", caption_);
  list("boySprite", boySprite_);
  list("shareLink", shareLink_);
}

void PhotoStudioPhotoPrefabView::OnStarted() {
  MivoGenericPopupBase::OnStarted();
  Tween::Scale(scaleParent_, Vector3(1), normalAniTime_).Ease(Ease::BackOut).RealTime();
  if (!globalData_->CurRoleIsGirl()) caption_->SetSprite(boySprite_);
  shareButton_->SetActive(MivoGcGpgsService::Instance()->IsGcGpgsAllowed());
  GamePhotoStudioData::Instance().isImageSaved = false;
  CaptureScreen();
}

void PhotoStudioPhotoPrefabView::OnFrame() {
  MivoGenericPopupBase::OnFrame();
  savedMark_->SetActive(GamePhotoStudioData::Instance().isImageSaved);
}

void PhotoStudioPhotoPrefabView::CaptureScreen() {
  const int width = Screen::Width(), height = Screen::Height();
  const auto photo = GamePhotoStudioData::TakeCameraScreenCapture(*Camera::Main(), width, height,
                                                                  GamePhotoStudioData::Instance().photoPart);
  GamePhotoStudioData::SaveTextureToTemporaryCachePath(*photo, kPhotoName);
  photoImage_->SetTexture(photo);
  UiRect& frame = *UiRect::Of(photoImage_->Host());
  frame.SetWidth(frame.Height() * static_cast<float>(width) / static_cast<float>(height));
  OnResized();
}

// The photo keeps the shape of the screen that it was taken on. On a narrower one it is smaller, or its card
// would lie under the buttons.
void PhotoStudioPhotoPrefabView::OnResized() {
  constexpr float kBeside = 436;  // the card's own edges, and the buttons with as much on the other side
  UiRect& photo = *UiRect::Of(photoImage_->Host());
  const float room = UiRect::Of(*scaleParent_)->Width() - kBeside;
  photo.SetLocalScale(Vector3(std::min(room / photo.Width(), 1.0f)));
}

void PhotoStudioPhotoPrefabView::OnShowFinished() {
  origin_ = album_;
  Save();
}

void PhotoStudioPhotoPrefabView::Save() {
  saveSignal_->Dispatch(GamePhotoStudioData::GetTextureTemporaryCachePath(kPhotoName));
}

void PhotoStudioPhotoPrefabView::OnButtonClickWithButtonId(MivoUIButtonID buttonID) {
  MivoGenericPopupBase::OnButtonClickWithButtonId(buttonID);
  if (buttonID == MivoUIButtonID::Photo_Share) Run(Share());
  if (buttonID != MivoUIButtonID::Photo_SavePhoto || GamePhotoStudioData::Instance().processSaveImage) return;
  Save();
  isSilent_ = true;
  origin_ = nullptr;
  CloseBtnClick();
}

void PhotoStudioPhotoPrefabView::ClosePopup() {
  if (!isSilent_) return MivoGenericPopupBase::ClosePopup();
  modalView_->Close();
}

Routine PhotoStudioPhotoPrefabView::Share() {
  const TouchLock lock;
  ShareFileByNative(MivoLocalization::Get("txt_photo_share") + " \n" + shareLink_,
                    GamePhotoStudioData::GetTextureTemporaryCachePath(kPhotoName), shareLink_);
  co_await NextFrame();
}

void PhotoStudioPhotoPrefabView::ShareFileByNative(const std::string& body, const std::string& file,
                                                   const std::string& address) {
  Native::FindClass(PhoneNames::kSharePlugin)
      .CallStatic(PhoneNames::kShare, body, file, address, "", "image/*", true, "");
}

}  // namespace Game
