#include "game/activities/spa/SpaCleanserButton.h"

#include "engine/core/Members.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "game/activities/spa/SpaMaskControl.h"

namespace Game {
namespace {

constexpr float kFoamReach = 0.06f;

}  // namespace

void SpaCleanserButton::Members(MemberList& list) {
  SpaDragButton::Members(list);
  list("iconImage", iconImage_);
  list("brushMask", brushMask_);
  list("canvasMask", canvasMask_);
}

void SpaCleanserButton::OnStarted() {
  SpaDragButton::OnStarted();
  pattern_ = std::make_shared<MivoMakeupPattern>(canvasMask_, MivoMakeupPattern::FillMode::CanvasArea);
  maskControl_ = Host().FindAbove<SpaMaskControl>();
}

void SpaCleanserButton::OnButtonPress(bool press) {
  SpaDragButton::OnButtonPress(press);
  if (press) Prepare();
}

void SpaCleanserButton::Prepare() {
  MivoMakeupPaintKit& kit = *Character().DetailPaintKit();
  kit.SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(category_));
  kit.IsEraseMode = false;
  kit.CurrentBrush = Character().RoundBrush();
  kit.CurrentBrush->SetSize(static_cast<float>((brushMask_->Width() + 1) / 2));
  kit.CurrentPattern = pattern_;
  Character().FaceToCamera();
}

void SpaCleanserButton::OnTaken() {
  iconImage_->Host().Transform().SetLocalAngles(Vector3(0));
  isDone_ = SpaData::Instance().IsCleaserFinished(IsGirl());
  if (m_callBack) m_callBack();
}

void SpaCleanserButton::OnUsed() {
  const auto touch = TouchFace();
  if (inPlaySound_ != touch.has_value()) {
    inPlaySound_ = touch.has_value();
    inPlaySound_ ? PlayLoop("spa_01_cleanser") : StopLoop();
  }
  if (!touch) return Character().DetailPaintKit()->PaintEnd();
  Character().DetailPaintKit()->Paint(touch->to);
  if (!isDone_) Cover(*touch);
}

void SpaCleanserButton::Cover(const SpaTouch& touch) {
  SpaPoints& open = SpaData::Instance().PaintPositionList(IsGirl());
  std::erase_if(open, [&](Vector2 place) { return touch.Reaches(place, kFoamReach); });
  if (!open.empty()) return;
  Finish();
  Character().EraseTextures(category_);
}

void SpaCleanserButton::OnLeft() {
  inPlaySound_ = false;
  iconImage_->Host().Transform().SetLocalAngles(Vector3(0));
  if (const auto& kit = Character().DetailPaintKit()) kit->PaintEnd();
}

// Below a slice an eye stays closed.
void SpaCleanserButton::FreeFace() {
  SpaData& data = SpaData::Instance();
  if (category_ != SpaCategory::Mask || !data.InCucumberState()) Character().SetEyeOpenEnable(true);
  if (!data.isPasteMask) data.canDrag = true;
}

// The step ends with the water.
void SpaCleanserButton::OnReleased() {
  if (maskControl_) return maskControl_->CheckFaceFinished();
  if (!isDone_) return;
  plantControl_->Hide();
  plantControl_->nozzle()->Show();
}

}  // namespace Game
