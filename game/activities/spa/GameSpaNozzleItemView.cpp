#include "game/activities/spa/GameSpaNozzleItemView.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "game/activities/spa/Glide.h"
#include "studio/objects/KvCollider.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr Vector3 kRestAngles(0, 180, 0), kPourAngles(0, 170, 0);
constexpr float kNozzleTime = 0.5f;  // for the whole way
constexpr float kRinseBrush = 180;   // pixels of the stroke's texture
constexpr float kStill = 4;          // pixels, squared: water that lands where it did before
constexpr float kWetting = 0.5f;     // a second
constexpr float kGone = 0.1f;        // what nobody sees any more

}  // namespace

void GameSpaNozzleItemView::Members(MemberList& list) {
  GameView::Members(list);
  list("showPos", showPos);
  list("hidePos", hidePos_);
  list("offset", offset_);
  list("waterShowerhead", waterShowerhead_);
  list("eraseMask", eraseMask_);
}

void GameSpaNozzleItemView::OnRegister() {
  GameView::OnRegister();
  showDistance_ = glm::distance(showPos, hidePos_);
}

void GameSpaNozzleItemView::AddListeners() {
  GameView::AddListeners();
  Listen(categorySignal_, &GameSpaNozzleItemView::OnChangeCategory);
}

void GameSpaNozzleItemView::OnStarted() {
  GameView::OnStarted();
  collider_ = Host().Get<Collider>();
  mainCamera_ = Camera::Main();
  eraseBrush_ = std::make_shared<MivoMakeupBrush>(eraseMask_);
  if (!waterShowerhead_) waterShowerhead_ = Host().Find<MivoMakeupShowerhead>(Scope::All);
  waterShowerhead_->OnShowerCollision = {this, &GameSpaNozzleItemView::OnShowerCollision};
}

void GameSpaNozzleItemView::OnDestroyed() {
  GameView::OnDestroyed();
  MivoAudio::StopOnTarget(Host());
}

void GameSpaNozzleItemView::OnChangeCategory(SpaCategory category) {
  SetWater(0);
  isCategoryFinished_ = false;
  category_ = category;
}

// ---- Its way

void GameSpaNozzleItemView::Show() {
  if (isLeaving_) return;
  Host().Transform().SetLocalAngles(kRestAngles);
  Move(showPos, {});
}

void GameSpaNozzleItemView::Hide(Callback<> endAction) {
  isLeaving_ = true;
  Move(hidePos_, std::move(endAction));
}

void GameSpaNozzleItemView::Move(Vector3 target, Callback<> endAction) {
  if (waterShowerhead_) waterShowerhead_->ShowerEnd();
  Stop(move_);
  move_ = Run(MoveTo(target, std::move(endAction)));
}

Routine GameSpaNozzleItemView::MoveTo(Vector3 target, Callback<> endAction) {
  if (collider_) collider_->SetEnabled(false);
  co_await Seconds(Glide(Host(), target, kNozzleTime / showDistance_));
  if (collider_) collider_->SetEnabled(true);
  isLeaving_ = false;
  if (endAction) endAction();
}

// ---- In the hand

bool GameSpaNozzleItemView::IsTouch(Vector2 point) const {
  return collider_->Enabled() && KvCollider::IsTouchCollider(mainCamera_, collider_, point);
}

void GameSpaNozzleItemView::DragStart() {
  Host().Transform().SetLocalAngles(kPourAngles);
  MivoAudio::PlayOnTarget(Host(), "sound_effect/hair_02_water", true);
}

void GameSpaNozzleItemView::OnDrag(float x, float y, float) {
  if (!waterShowerhead_->IsPouring()) StartWater();
  Host().Transform().SetPosition(mainCamera_->ScreenToWorld({x, y, offset_}));
}

void GameSpaNozzleItemView::StartWater() {
  SpaCharacterControl& character = *SpaData::CharacterControl();
  character.FaceToCamera();
  character.SetEyeOpenEnable(false);
  waterShowerhead_->ShowerStart();
  if (!waterMat_) InitWaterMaterial();
  SetEraseData();
  lastPoint_ = Vector2(0);
}

void GameSpaNozzleItemView::DragEnd() {
  SpaData::CharacterControl()->SetEyeOpenEnable(true);
  MivoAudio::StopOnTarget(Host());
  isCategoryFinished_ ? EndStep() : Show();
}

void GameSpaNozzleItemView::EndStep() {
  SpaData::CharacterControl()->DetailPaintKit()->ResetCurrentLayer();
  nextSingal_->Dispatch(category_);
}

// ---- Water

// Drawn over the head once more.
void GameSpaNozzleItemView::InitWaterMaterial() {
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  waterMat_ =
      MivoLoad::InstantiateOrCreateAssets<Material>(isGirl ? "Spa/spa_water_002" : "Spa_boy/spa_water");
  if (!waterMat_) return;
  const Ref<Renderer> head = SpaData::CharacterControl()->HeadCollider()->Host().Get<Renderer>();
  Renderer::MaterialList materials = head->OwnMaterials();
  materials.push_back(waterMat_);
  head->SetMaterials(std::move(materials));
  SetWater(0);
}

void GameSpaNozzleItemView::SetWater(float alpha) {
  if (!waterMat_) return;
  Colour colour = waterMat_->Colour();
  colour.a = std::clamp(alpha, 0.0f, 1.0f);
  waterMat_->SetColour(colour);
}

void GameSpaNozzleItemView::SetEraseData() {
  MivoMakeupPaintKit& kit = *SpaData::CharacterControl()->DetailPaintKit();
  if (category_ == SpaCategory::Cleanser || category_ == SpaCategory::Mask) {
    kit.SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(category_));
  }
  kit.IsEraseMode = true;
  kit.CurrentBrush = eraseBrush_;
  eraseBrush_->SetSize(kRinseBrush);
}

void GameSpaNozzleItemView::OnShowerCollision(Bounds bounds) {
  const Vector2 point = mainCamera_->WorldToScreen(bounds.Centre());
  if (glm::dot(point - lastPoint_, point - lastPoint_) < kStill) return;
  lastPoint_ = point;
  MivoMakeupPaintKit& kit = *SpaData::CharacterControl()->DetailPaintKit();
  const auto hit = SpaData::CharacterControl()->FaceHit(point);
  if (!hit) return kit.PaintEnd();
  kit.Paint(hit->uv1);
  if (waterMat_) SetWater(waterMat_->Colour().a + Time::Delta() * kWetting);
  Rinse();
}

void GameSpaNozzleItemView::Rinse() {
  if (category_ != SpaCategory::Cleanser && category_ != SpaCategory::Mask) return;
  SpaData& data = SpaData::Instance();
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  if (!data.IsCleaserFinished(isGirl)) return data.InitCleanserData();
  SpaPoints& open = data.NozzlePosition(isGirl);
  if (open.size() > 1) {
    // A face that looks clean is clean.
    const Texture& foam = *SpaData::CharacterControl()->DetailPaintKit()->TargetTexture();
    std::erase_if(open, [&](Vector2 point) { return foam.Sample(point.x, point.y).a < kGone; });
  }
  if (open.size() > 1 || isCategoryFinished_) return;
  isCategoryFinished_ = true;
  SpaData::CharacterControl()->DetailPaintKit()->Reset();
  SpaData::CharacterControl()->PlayFaceEffect();
  // The last drops fall after the finger has left.
  if (!waterShowerhead_->IsPouring()) EndStep();
}

}  // namespace Game
