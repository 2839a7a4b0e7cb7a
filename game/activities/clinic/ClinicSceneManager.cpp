#include "game/activities/clinic/ClinicSceneManager.h"

#include <algorithm>
#include <utility>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/Material.h"
#include "engine/view/Renderer.h"
#include "game/activities/clinic/ClinicSickItemView.h"
#include "game/activities/clinic/ClinicToolAnims.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

using Id = GameClinicItemId;

constexpr Vector3 kBehindHead(0, 0.9f, -0.4f);
constexpr const char* kTail = "Bip001 L Hair";
constexpr float kTucked = 0.01f;
constexpr float kFirstPage = -386, kSecondPage = 386, kPageTime = 0.5f;
constexpr float kUntilHeartbeat = 1;
constexpr float kUntilCold = 1.5f;
constexpr float kRedPerSecond = 0.5f;

}  // namespace

void ClinicBoyPlace::Members(MemberList& list) {
  list("object", object);
  list("position", position);
  list("size", size);
}

void ClinicSceneManager::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("goodsContent", goodsContent_);
  list("place", place_);
  list("boyPlaces", boyPlaces_);
  list("hurtGirl", hurtGirl_);
  list("hurtBoy", hurtBoy_);
  list("towelAnimaion", towelAnimaion_);
  list("boyTowelAnimaion", boyTowelAnimaion_);
  list("boneRawImg", boneRawImg_);
  list("boneBoySprite", boneBoySprite_);
  list("iceBagAnim", iceBagAnim_);
  list("cupAnim", cupAnim_);
  list("pillAni", pillAni_);
  list("iceBagParticle", iceBagParticle_);
  list("heartPar", heartPar_);
}

// ---- Life

void ClinicSceneManager::AddListeners() {
  ActivitySceneBase::AddListeners();
  Listen(resetAnim_, &ClinicSceneManager::ResetAnimation);
  Listen(playAnim_, &ClinicSceneManager::PlayItemAnim);
  Listen(playWinAnimSignal_, &ClinicSceneManager::PlayWinAnimation);
  Listen(itemCompleteSignal_, &ClinicSceneManager::ItemComplete);
  Listen(dragStartSignal_, &ClinicSceneManager::OnDragStartSignal);
  Listen(itemDragSignal_, &ClinicSceneManager::OnItemDragSignal);
}

void ClinicSceneManager::OnUnRegister() {
  clinicData_->Clean();
  ActivitySceneBase::OnUnRegister();
}

void ClinicSceneManager::KeepEarned() {
  ActivitySceneBase::KeepEarned();
  if (!clinicData_->HaveAllHelped()) return;
  gameDB_->Batch([this] {
    sceneCompleteSignal_->Dispatch(SceneID());
    CountVisit();
  });
}

// ---- The patient

void ClinicSceneManager::initCharacter() {
  ActivitySceneBase::initCharacter();
  isGirl_ = gameGlobalData_->CurRoleIsGirl();
  // First, as touches need it even when something of the patient is missing.
  animationData_ = std::make_shared<ClinicAnimationData>(isGirl_);
  const std::string name = gameGlobalData_->GetRoleConfigID(gameGlobalData_->GetRoleId());
  clinicModel_ = roleControl_->CreateTempRole(name, name, nullptr, false);
  isGirl_ ? DressGirl() : DressBoy();
  GameCreateRoleTool::SetHairMorph(*clinicModel_);
  if (isGirl_) TuckHair();
  GameCreateRoleTool::SetSampleMakeupData(*clinicModel_, gameGlobalData_->curRoleInfos()->makeupData);
  AddRedSkin();
  Seat();

  clinicModel_->Animation()->m_OnPlayAnimation = {this, &ClinicSceneManager::PlayTowelAnimation};
  PassTime(*clinicModel_, animationData_, animationData_->StandbyData());
}

void ClinicSceneManager::DressGirl() {
  MivoRoleDress& dress = *clinicModel_->Dress();
  dress.AddDressItem(std::vector<std::string>{"hospital_gown", "girl_hair_009"});
  for (const char* hidden : {"girl_top", "girl_bottom", "girl_outfitter"})
    dress.SetDressItemsActiveByCategory(hidden, false);
}

// The gown brings a cap: hair lies flat below it, and the tail is gone in there.
void ClinicSceneManager::TuckHair() {
  const MivoRoleBody& body = *clinicModel_->Body();
  if (const auto hair = body.GetRenderer(MivoRoleRendererID::Hair)) hair->SetBlendShape(0, 100);
  const auto head = body.GetBone(MivoRoleBoneID::Head);
  if (const auto tail = head ? head->Host().FindNamed(kTail) : nullptr)
    tail->Transform().SetLocalScale(Vector3(kTucked));
}

void ClinicSceneManager::DressBoy() {
  MivoRoleDress& dress = *clinicModel_->Dress();
  dress.RemoveDressItemByCategory("boy_outfitter");
  std::vector<std::string> things = {"boy_gown", "boy_bottom_002_001"};
  for (const char* own : {"boy_beards", "boy_moustache", "boy_hair"})
    std::ranges::copy(curRole_->Dress()->GetDressIdsByCategory(own), std::back_inserter(things));
  dress.AddDressItem(things);
  dress.SetDressItemsActiveByCategory("boy_top", false);
  GameDressupData::ReplaceDoubleMaterials(*clinicModel_, GameRoleID::Vade);
}

void ClinicSceneManager::Seat() {
  if (!isGirl_) {
    for (const ClinicBoyPlace& there : boyPlaces_) {
      there.object->SetLocalPosition(there.position);
      there.object->SetLocalScale(Vector3(there.size));
    }
    boneRawImg_->SetTexture(boneBoySprite_);
  }
  for (const auto& object : hurtGirl_) object->SetActive(isGirl_);
  for (const auto& object : hurtBoy_) object->SetActive(!isGirl_);
  clinicModel_->Host().SetParent(place_->Host(), Keep::Nothing);
  if (clinicModel_->Shadow()) clinicModel_->Shadow()->SetShadowStrength(0);
}

// Fever on the cheeks, and a bump on the head, over the skin.
void ClinicSceneManager::AddRedSkin() {
  const auto head = clinicModel_->Dress()->GetDressItem(isGirl_ ? "girl_head" : "boy_head");
  headMaterial_ = MivoLoad::InstantiateOrCreateAssets<Material>(isGirl_ ? "head_red" : "boy_head_red");
  if (isGirl_) faceMaterial_ = MivoLoad::InstantiateOrCreateAssets<Material>("face_red");
  if (!head || head->ItemRenderers.empty()) return;
  Renderer& renderer = *head->ItemRenderers.front();
  auto materials = renderer.Materials();
  for (const auto& red : {faceMaterial_, headMaterial_}) {
    if (red) materials.push_back(red);
  }
  renderer.SetMaterials(std::move(materials));
}

// It lies on the patient's lap.
void ClinicSceneManager::PlayTowelAnimation(KvAnimation clip) {
  std::string state = isGirl_ ? "prop_maojin" : "boy_prop_maojin";
  if (clip->AnimName == "clinic_shengli") state += "_shengli";
  if (clip->AnimName == "clinic_standby02") state += "_standby02";
  (isGirl_ ? towelAnimaion_ : boyTowelAnimaion_)->Play(state);
}

// ---- The case

void ClinicSceneManager::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                     const std::string& name) {
  // A page that turns takes its tools away from the patient.
  if (!isAtWork_ && (name == "upArrow" || name == "downArrow")) TurnPage(name == "upArrow");
  if (name == "nextScene") MivoMainController::EnterScene(nextSceneId_);
  ActivitySceneBase::OnButtonClickWithButtonName(button, name);
}

void ClinicSceneManager::TurnPage(bool isDown) {
  isDown_ = isDown;
  Run(MovePage(isDown ? kSecondPage : kFirstPage));
}

Routine ClinicSceneManager::MovePage(float y) {
  const TouchLock lock;
  Tween::MoveLocalY(goodsContent_->Host(), y, kPageTime).Ease(Ease::BackOut).RealTime();
  co_await RealSeconds(kPageTime);
}

std::vector<Id> ClinicSceneManager::OpenTools() const {
  std::vector<Id> tools = isDown_ ? std::vector{Id::Stethoscope, Id::Injector, Id::Thermometer, Id::Pill}
                                  : std::vector{Id::Cotton, Id::Spray, Id::IceBag, Id::Perspective};
  std::erase_if(tools, [this](Id id) { return clinicData_->GetClinicItemState(id); });
  return tools;
}

void ClinicSceneManager::OnFrame() {
  ActivitySceneBase::OnFrame();
  restGuide_.OnFrame(isAtWork_ || isAllFinished_, nullptr, [this](KvGuideManager& guide) { ShowWay(guide); });
  LeadTo(WayOn());
}

Ref<SceneObject> ClinicSceneManager::PlaceOf(GameClinicItemId tool) const {
  // A break is there only while the X-ray is in the player's hand.
  if (tool == Id::Perspective) return Host().Find<StethoscopeDragControl>(Scope::All)->Place();
  const auto place = FirstWhere(Host().FindAll<ClinicSickItemView>(),
                                [tool](const auto& spot) { return spot.ItemId() == tool; });
  return place ? Ref<SceneObject>(place->Host()) : nullptr;
}

void ClinicSceneManager::ShowWay(KvGuideManager& guide) const {
  const std::vector<Id> tools = OpenTools();
  const Ref<SceneObject> place = tools.empty() ? nullptr : PlaceOf(tools.front());
  if (!place) return;
  const Vector3 tool = clinicData_->GetTreatItem(tools.front())->Transform().Position();
  guide.PlayDrag(tool, place->Transform().Position(), true);
}

// The case turns by itself once, from the page that is done to the other one.
void ClinicSceneManager::ItemComplete() {
  const Transform& patient = clinicModel_->Host().Transform();
  ThrowStars(patient.ToWorld(kBehindHead));
  animationData_->SetIsBetter();
  if (clinicData_->IsHalfComplete()) animationData_->SetIsHalfWell();
  KvCharacterAnimation& animation = *clinicModel_->Animation();
  // Cotton and spray are done before the patient has felt them, and that ends in a laugh, too.
  const bool isWiped = animation.CurrAnimData() == ClinicData::GetItemAnim(Id::Spray, isGirl_);
  if (!isAllFinished_ && !isWiped) animation.Play(animationData_->SmileData());
  if (hasTurned_) return;
  hasTurned_ = OpenTools().empty();
  if (hasTurned_) TurnPage(!isDown_);
}

// ---- Treatment

void ClinicSceneManager::ResetAnimation(bool standby) {
  if (isAllFinished_) return;
  animationData_->SetPoseEnable(!standby);
  if (standby) clinicModel_->Animation()->Play(animationData_->RestData());
}

void ClinicSceneManager::PlayItemAnim(GameClinicItemId id) {
  if (isAllFinished_) return;
  Stop(reaction_);
  reaction_ = Run(React(id));
}

Routine ClinicSceneManager::React(GameClinicItemId id) {
  if (id != Id::Spray && id != Id::Cotton) {
    itemDragSignal_->Dispatch(false);
    ShowProps(id);
    if (id == Id::Stethoscope) co_await Seconds(kUntilHeartbeat);
  }
  const KvAnimation clip = ClinicData::GetItemAnim(id, isGirl_);
  if (!clip) co_return;  // the bone puzzle gives the tools back
  clinicModel_->Animation()->Play(clip);
  co_await Seconds(clinicModel_->Animation()->GetCurAnimationClipLength());
  for (const auto& prop : {iceBagAnim_, cupAnim_, pillAni_}) prop->Host().SetActive(false);
  itemDragSignal_->Dispatch(true);
}

void ClinicSceneManager::ShowProps(GameClinicItemId id) {
  const auto show = [this](ClipPlayer& prop, const std::string& clip) {
    prop.Host().SetActive(true);
    prop.Play(isGirl_ ? clip : "boy_" + clip);
  };
  if (id == Id::IceBag) {
    show(*iceBagAnim_, "ice_bag");
    Run(CoolDown());
  } else if (id == Id::Pill) {
    show(*cupAnim_, "cup");
    show(*pillAni_, "pill");
    if (faceMaterial_) Run(MaterialColorFade(faceMaterial_));
  }
}

Routine ClinicSceneManager::CoolDown() {
  co_await Seconds(kUntilCold);
  MivoAudio::PlaySound("sound_effect/hospital_16_icebag");
  iceBagParticle_->SetActive(true);
  co_await MaterialColorFade(headMaterial_);
  iceBagParticle_->SetActive(false);
}

Routine ClinicSceneManager::MaterialColorFade(std::shared_ptr<Material> material) {
  Colour colour = material->Colour();
  for (; colour.a > 0; colour.a -= kRedPerSecond * Time::Delta()) {
    material->SetColour(colour);
    co_await NextFrame();
  }
  colour.a = 0;
  material->SetColour(colour);
}

void ClinicSceneManager::PlayWinAnimation() {
  isAllFinished_ = true;
  heartPar_->SetActive(true);
  Run(Cheer());
}

Routine ClinicSceneManager::Cheer() {
  KvCharacterAnimation& animation = *clinicModel_->Animation();
  animation.SetAutoSwithEnable(false);
  animation.Play(ClinicData::GetWinAnim(isGirl_));
  co_await Seconds(animation.GetCurAnimationClipLength());
  clinicModel_->Animation()->Play(ClinicData::GetWellAnim(isGirl_));
}

}  // namespace Game
