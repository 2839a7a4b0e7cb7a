#include "game/activities/spa/SpaCharacterControl.h"

#include <algorithm>

#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "game/activities/spa/SpaAnimationData.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/motion/KvAction.h"
#include "studio/objects/KvCollider.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr char kSkin[] = "CUSTOM/Surface/Rim Wrapped Light Detail (3 Layer) SPA";
constexpr float kStrokes = 0.63f;  // how much of cleanser and mask covers pale skin
constexpr float kPaleSkin = 0.5f;  // as light as its texture
constexpr int kStrokeTexture = 512;

constexpr float kDot = 19, kEraser = 32;    // pixels of the head's texture
constexpr Vector3 kNose(0, 0.095f, 0.16f);  // from the head's joint
constexpr Vector3 kEffectPlace(0.004f, 1.066f, 0.172f);
constexpr float kTurnBackTime = 0.3f;

constexpr const char* kHiddenClothes[] = {"boy_accessory", "boy_bottom",     "boy_hair",  "boy_outfitter",
                                          "boy_top",       "girl_bottom",    "girl_hair", "girl_outfitter",
                                          "girl_top",      "girl_accessory", "girl_hat",  "boy_hat",
                                          "girl_glasses",  "boy_glasses"};

std::shared_ptr<Texture> LoadTexture(const std::string& path) {
  return Resources::Load<Texture>(path);
}

// Paint may go everywhere.
std::shared_ptr<MivoMakeupMask> NoLimit() {
  return std::make_shared<MivoMakeupMask>(nullptr);
}

}  // namespace

void SpaCharacterControl::Members(MemberList& list) {
  GameView::Members(list);
  list("localPosition", localPosition_);
  list("localPositionBoy", localPositionBoy_);
  list("oriEulerAngles", oriEulerAngles_);
  list("girlPimpleGuide", girlPimpleGuide_);
  list("boyPimpleGuide", boyPimpleGuide_);
  list("girlPouchGuide", girlPouchGuide_);
  list("boyPouchGuide", boyPouchGuide_);
}

// ---- The copy

void SpaCharacterControl::Init(const std::string& name, GameRoleID roleId) {
  isGirl_ = gameGlobalData_->CurRoleIsGirl();
  pimpleGuide_ = isGirl_ ? girlPimpleGuide_ : boyPimpleGuide_;
  pouchGuide_ = isGirl_ ? girlPouchGuide_ : boyPouchGuide_;
  role_ = roleControl_->CreateTempRole(gameGlobalData_->GetRoleConfigID(roleId), name, nullptr, false);
  if (const auto& shadow = role_->Shadow()) shadow->Host().SetActive(false);
  Dress();
  MivoLoad::SetParent(role_->Host(), Host().Transform());
  role_->Host().Transform().SetLocalPosition(isGirl_ ? localPosition_ : localPositionBoy_);
  role_->Host().Transform().SetLocalAngles(oriEulerAngles_);
  role_->Host().Add<ColliderCapsule>()->SetEnabled(false);
  InitFace(roleId);
  InitAnimation();
  SpaData::Instance().PouchPosition(isGirl_).Clear();
  SpaData::Instance().ConcealerPosition(isGirl_).Clear();
  InitSpaPaintTextures();
  // The beauty salon's own brush is thin: its colours grow with each stroke.
  roundBrush_ = std::make_shared<MivoMakeupBrush>(LoadTexture("Spa/brush"));
}

void SpaCharacterControl::Dress() {
  std::vector<std::string> items = roleControl_->CurRole->Dress()->GetAllDressIds();
  items.push_back(isGirl_ ? "towel_001" : "boy_towel");
  const Ref<MivoRoleDress>& dress = role_->Dress();
  dress->AddDressItem(items);
  for (const char* category : kHiddenClothes) dress->SetDressItemsActiveByCategory(category, false);
}

void SpaCharacterControl::InitFace(GameRoleID roleId) {
  head_ = role_->Body()->GetRenderer(MivoRoleRendererID::Head);
  Material& skin = *head_->OwnMaterial();
  skin.SetShader(kSkin);
  skin.SetTexture("_DetailTex2", nullptr);
  GameCreateRoleTool::SetSampleMakeupData(*role_, gameGlobalData_->roleInfos(roleId)->makeupData);
  // Foam would be grey on dark skin if as much of it shone through.
  const Colour tone = skin.Colour();
  const float light = std::min((tone.r + tone.g + tone.b) / 3 / kPaleSkin, 1.0f);
  skin.SetNumber("_DetailTex1Factor", 1 - (1 - kStrokes) * light);
}

void SpaCharacterControl::InitAnimation() {
  animation_ = role_->Animation();
  const auto moves = std::make_shared<SpaAnimationData>(isGirl_);
  PassTime(*role_, moves, moves->StandbyData());
}

// ---- Its face

void SpaCharacterControl::InitSpaPaintTextures() {
  detailPaintKit_ = std::make_unique<MivoMakeupPaintKit>(head_->OwnMaterial(), "_DetailTex1", kStrokeTexture,
                                                         kStrokeTexture, Colour(1, 1, 1, 0));
  mainPaintKit_ = std::make_unique<MivoMakeupPaintKit>(head_->Host(), "");
  mainPaintKit_->CurrentPaintMask = NoLimit();
  mainPaintKit_->SetComposing(false);
  PaintPimples();
  PaintSpaTextures();
  mainPaintKit_->SetComposing(true);

  headCollider_ = head_->Host().Get<ColliderMesh>();
  if (headCollider_) return;
  headCollider_ = head_->Host().Add<ColliderMesh>();
  headCollider_->SetMesh(head_->Mesh());
}

void SpaCharacterControl::PaintPimples() {
  PaintDots(SpaCategory::Pimple, isGirl_ ? "Spa/pimple_001" : "Spa_boy/boy_pimple_001");
  PaintDots(SpaCategory::PimpleSwab, isGirl_ ? "Spa/pimple_002" : "Spa_boy/boy_pimple_002");
}

void SpaCharacterControl::PaintDots(SpaCategory layer, const std::string& path) {
  const auto dot = LoadTexture(path);
  mainPaintKit_->SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(layer));
  mainPaintKit_->CurrentBrush = std::make_shared<MivoMakeupBrush>(dot, Vector2(kDot));
  mainPaintKit_->CurrentPattern =
      std::make_shared<MivoMakeupPattern>(dot, MivoMakeupPattern::FillMode::BrushArea);
  for (const Vector2& place : SpaData::Instance().PimplePosition(isGirl_)) {
    mainPaintKit_->Paint(place, false);
    mainPaintKit_->PaintEnd();
  }
}

// One stamp covers the whole face, and its brush takes nothing away from the picture.
void SpaCharacterControl::PaintSpaTextures() {
  const auto& face = mainPaintKit_->TargetTexture();
  if (!face) return;  // its picture is missing
  mainPaintKit_->CurrentBrush =
      std::make_shared<MivoMakeupBrush>(nullptr, 2.0f * Vector2(face->Width(), face->Height()));
  for (const SpaCategory category : SpaData::GetCategory()) {
    const std::string path = SpaCategoryExtensions::GetMaskName(category, isGirl_);
    if (path.empty()) continue;
    mainPaintKit_->SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(category));
    mainPaintKit_->CurrentPattern =
        std::make_shared<MivoMakeupPattern>(LoadTexture(path), MivoMakeupPattern::FillMode::CanvasArea);
    mainPaintKit_->Paint(Vector2(0.5f), false);
    mainPaintKit_->PaintEnd();
  }
}

void SpaCharacterControl::EraseTextures(SpaCategory category) {
  mainPaintKit_->SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(category));
  mainPaintKit_->ResetCurrentLayer();
}

void SpaCharacterControl::Clear() {
  if (mainPaintKit_) mainPaintKit_->CleanTexture();
  if (detailPaintKit_) detailPaintKit_->CleanTexture();
}

// ---- Steps

void SpaCharacterControl::InitCleaner() {
  detailPaintKit_->CurrentPaintMask = NoLimit();
  detailPaintKit_->CurrentBrush = roundBrush_;
}

void SpaCharacterControl::EraseWith(float brushSize) {
  mainPaintKit_->IsEraseMode = true;
  mainPaintKit_->CurrentBrush = roundBrush_;
  roundBrush_->SetSize(brushSize);
}

void SpaCharacterControl::InitPimple() {
  EraseWith(kEraser);
  mainPaintKit_->CurrentPaintMask = NoLimit();
}

void SpaCharacterControl::InitPouch() {
  EraseWith(kEraser);
  mainPaintKit_->SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(SpaCategory::Pouch));
}

void SpaCharacterControl::InitConcealer() {
  EraseWith(kEraser);
  mainPaintKit_->SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(SpaCategory::Concealer));
}

// ---- What it does

void SpaCharacterControl::FaceToCamera() {
  KvAction::RotateTo(role_->Host(), Vector3(0), kTurnBackTime);
}

void SpaCharacterControl::SetEyeOpenEnable(bool enable) {
  animation_->SetAutoSwithEnable(enable);
  if (isEyeOpen_ == enable) return;
  isEyeOpen_ = enable;
  const SpaData& data = SpaData::Instance();
  if (enable) {
    animation_->Play(isGirl_ ? data.CA_Spa_OpenEyes : data.CA_Spa_OpenEyes_boy);
  } else {
    animation_->Play(isGirl_ ? data.CA_Spa_CloseEyes : data.CA_Spa_CloseEyes_boy);
  }
}

void SpaCharacterControl::PlayFaceEffect() {
  const auto effect = MivoLoad::Instantiate("particle_spa_face", Host().Transform());
  if (effect) effect->Transform().SetLocalPosition(kEffectPlace);
  MivoAudio::PlaySound("sound_effect/spa_12_well");
}

void SpaCharacterControl::ShowRelief() {
  animation_->Play("face_relief");
}

std::optional<RayHit> SpaCharacterControl::FaceHit(Vector2 screenPoint) const {
  return KvCollider::GetColliderHit(headCollider_, screenPoint);
}

bool SpaCharacterControl::IsTouchFace(Vector2 screenPoint) const {
  return FaceHit(screenPoint).has_value();
}

Vector3 SpaCharacterControl::Nose() const {
  return role_->Body()->GetBone(MivoRoleBoneID::Head)->ToWorld(kNose);
}

// ---- Marks

void SpaCharacterControl::ShowPimpleGuide(SpaCategory category) {
  if (!pimpleGuide_) return;
  if (category == SpaCategory::Pimple) pimpleGuide_->InitState(pimpleData_);
  if (category == SpaCategory::PimpleSwab) pimpleGuide_->InitState(pimpleSwabData_);
  pimpleGuide_->Host().SetActive(true);
}

void SpaCharacterControl::HidePimpleGuide() {
  if (pimpleGuide_) pimpleGuide_->Host().SetActive(false);
}

void SpaCharacterControl::ShowPouchGuide() {
  if (!pouchGuide_) return;
  pouchGuide_->InitState(SpaData::Instance().PouchPosition(isGirl_).m_FinishedData);
  pouchGuide_->Host().SetActive(true);
}

void SpaCharacterControl::HidePouchGuide() {
  if (pouchGuide_) pouchGuide_->Host().SetActive(false);
}

// ---- Pimples

bool SpaCharacterControl::ContainsPimpleZhen(int index) const {
  return std::ranges::count(pimpleData_, index) > 0;
}

bool SpaCharacterControl::ContainsPimpleSwab(int index) const {
  return std::ranges::count(pimpleSwabData_, index) > 0;
}

void SpaCharacterControl::InitPimpleData() {
  pimpleData_.clear();
  pimpleSwabData_.clear();
}

bool SpaCharacterControl::IsPimpleFinished() const {
  const std::size_t count = SpaData::Instance().PimplePosition(isGirl_).size();
  return pimpleData_.size() == count && pimpleSwabData_.size() == count;
}

}  // namespace Game
