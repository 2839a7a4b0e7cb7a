#include "game/activities/makeup/MakeupNewControl.h"

#include <algorithm>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoAssetControl.h"
#include "characters/MivoRoleBody.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "game/activities/ActivityRules.h"
#include "game/activities/makeup/GameMakeupSceneManage.h"
#include "game/activities/makeup/GameMakeupUIControl.h"
#include "game/activities/makeup/MakeupGuideControl.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameMakeupData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/motion/MivoSkinnedMeshEffect.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

constexpr int kFirstInHand = 2;  // the first ones are as pale as skin
constexpr Vector2 kSparkleSize(0.01f, 0.015f);

std::string KeyOf(const MivoMakeupItemData& item) {
  return EnumName(item.Category) + "_" + std::to_string(item.m_Index);
}

std::string DressIdOf(const MivoMakeupItemData& item) {
  return GameMakeupData::GetDressId(item.Category, item.m_Index + 1);
}

bool IsBracelet(const MivoMakeupItemData& item) {
  const auto holder =
      MivoRoot::GetInstance<MivoAssetControl>()->ConfigHolder()->GetItemHolder(DressIdOf(item));
  return holder && Overlap(holder->CoverLayer(), MivoDressCoverLayer::Top_Bracelet);
}

bool IsAccessory(C category) {
  return category == C::Accessories || category == C::Accessories_Boy;
}

constexpr std::size_t kThreeDabs = 9;  // nobody would miss them, but one stroke can be a whole mouth

// How long fingers have painted, in points of their strokes. To aim takes as long as some.
std::size_t EffortOf(const std::string& coats) {
  constexpr std::size_t kAim = 2;
  std::size_t effort = 0;
  for (const MakeupCoat& coat : ReadCoats(coats)) {
    for (const auto& stroke : coat.strokes) effort += kAim + stroke.size();
  }
  return effort;
}

// These reach below the chin, or high above the hair.
bool IsFarAccessory(const MivoMakeupItemData& item) {
  return item.m_Index >= (item.Category == C::Accessories ? 4 : 2);
}

}  // namespace

void MakeupNewControl::Members(MemberList& list) {
  MivoMakeupControl::Members(list);
  list("uiControl", uiControl_);
  list("effectControl", effectControl_);
  list("clearEffects", clearEffects_);
}

void MakeupNewControl::OnStarted() {
  MivoMakeupControl::OnStarted();
  if (clearEffects_) particleClearTags_ = clearEffects_->FindAll<MakeUpParticleClearTag>();
  sceneManage_ = Host().Get<GameMakeupSceneManage>();
}

void MakeupNewControl::Init(const MivoRoleBody& roleBody) {
  MivoMakeupControl::Init(roleBody);
  // Only what a colour covers is still there: whoever has left with a clean face wanted it so.
  for (const auto& category : makeupData_->GetCategoryList()) {
    const auto worn = gameGlobalData_->curRoleInfos()->FindMakeupData(category->Category);
    if (!worn || !worn->m_Coats.text.empty())
      roleState_->roleDataDic().Remove(PaintingKey(category->Category));
  }
}

void MakeupNewControl::AddListeners() {
  MivoMakeupControl::AddListeners();
  Listen(makeupItemClickSignal_, &MakeupNewControl::OnMakeupItemClick);
  Listen(dragStartSignal_, &MakeupNewControl::SetCurDragButton);
  Listen(cleanItemSignal_, &MakeupNewControl::ClearTag);
}

// ---- Taps

std::string MakeupNewControl::PaintingKey(MivoMakeupCategory category) const {
  return EnumName(gameGlobalData_->GetRoleId()) + "_" + EnumName(category);
}

void MakeupNewControl::OnMakeupItemClick(Ref<MakeupItemButton> button) {
  if (const std::string painting = KeepPainting(button); !painting.empty()) return Apply(button, painting);
  if (button->GetSelectState()) {
    AddMakeupHistory(*button->MakeupItemData());
    RemoveMakeupItem(button);
  } else {
    Apply(button);
  }
}

std::string MakeupNewControl::KeepPainting(const Ref<MakeupItemButton>& button) {
  const C category = button->MakeupItemData()->Category;
  const auto worn = gameGlobalData_->curRoleInfos()->FindMakeupData(category);
  auto& paintings = roleState_->roleDataDic();
  const std::string* found = paintings.Find(PaintingKey(category));
  const std::string shown = worn ? worn->m_Coats.text : "", kept = found ? *found : "";
  // Whoever paints on without a look has some new strokes on a face that was wiped.
  if (EffortOf(shown) <= std::max(kThreeDabs, EffortOf(kept) / 8)) return button == selectedButton_ ? kept : "";
  // Wiped off again, it makes way for the colour itself, and lies below that.
  if (shown == kept && button->GetSelectState()) selectedButton_ = nullptr;
  paintings[PaintingKey(category)] = shown;
  return "";
}

void MakeupNewControl::Apply(const Ref<MakeupItemButton>& button, const std::string& coats) {
  const Item& item = *button->MakeupItemData();
  GameCharacterMakeupData look(item.Category, item.m_Index);
  look.m_Coats.text = coats;
  SetItemData(button->MakeupItemData());
  coats.empty() ? Paint(item) : Repaint(look);
  gameGlobalData_->AddMakeupItem(look);
  GivePoints(item);
  if (effectControl_) effectControl_->Play(item.Category);
  OnItemButtonWork(button);
  SetZoom(item);
  sceneManage_->ShowJoy();
  // The wrists are below the picture: a wave shows them.
  if (IsBracelet(item)) roleControl_->CurRole->Animation()->Play("face_hi");
}

void MakeupNewControl::Paint(const Item& item) {
  if (GameMakeupData::IsPaintingType(item.Category) && CurrControlExecutor()) {
    CurrControlExecutor()->PaintDirectly();
  }
}

void MakeupNewControl::Paint(const GameCharacterMakeupData& saved) {
  if (!GameMakeupData::IsPaintingType(saved.m_CurMakeupCategory)) return;
  SetCategoryData(makeupData_->GetCategoryData(saved.m_CurMakeupCategory));
  if (CurrControlExecutor()) GameCreateRoleTool::Paint(*CurrControlExecutor(), saved);
}

// The finger keeps what it has in hand.
void MakeupNewControl::Repaint(const GameCharacterMakeupData& look) {
  CurrControlExecutor()->ClearPatting();
  GameCreateRoleTool::Paint(*CurrControlExecutor(), look);
  SetItemData(CurrItemData());
}

void MakeupNewControl::OnItemButtonWork(const Ref<MakeupItemButton>& button) {
  makeupRoleData_->SetData(*button->MakeupItemData());
  SetSelectButton(button);
  AddDress(*button->MakeupItemData());
}

// Several accessories may be worn at once.
void MakeupNewControl::SetSelectButton(const Ref<MakeupItemButton>& button) {
  button->SetSelected();
  const Item& item = *button->MakeupItemData();
  if (!IsAccessory(item.Category) && selectedButton_ && selectedButton_ != button) {
    selectedButton_->SetUnselected();
  }
  selectedButton_ = button;
  AddMakeupHistory(item);
}

void MakeupNewControl::SetZoom(const Item& item) {
  const bool isFar =
      IsAccessory(item.Category) ? IsFarAccessory(item) : GameMakeupSceneManage::IsFarCategory(item.Category);
  sceneManage_->CameraCharacter(!isFar);
}

// ---- Points

bool MakeupNewControl::AddMakeupHistory(const Item& item) {
  return makeupHistory_.insert(KeyOf(item)).second;
}

void MakeupNewControl::GivePoints(const Item& item) {
  if (!AddMakeupHistory(item)) return;
  const bool isFull = !GameMakeupData::IsEveryday(item.m_Index) || sceneManage_->Visits() == 0;
  generateStarSingal_->Dispatch(kItemCoins, isFull ? kFullItemPoints : kLaterItemPoints);
}

// ---- Fingers on the face

void MakeupNewControl::SetCurDragButton(Ref<MakeupItemButton> button) {
  SetItemData(button->MakeupItemData());
}

bool MakeupNewControl::WaitsForFinger() const {
  const auto& executor = CurrControlExecutor();
  if (!executor || !executor->PaintKit()) return false;
  const auto worn = gameGlobalData_->curRoleInfos()->FindMakeupData(CurrCategoryData()->Category);
  // All over already: there is nothing to add.
  const bool isWhole =
      worn && worn->m_Coats.text.empty() && (!CurrItemData() || worn->m_Index == CurrItemData()->m_Index);
  return !isWhole;
}

bool MakeupNewControl::TakesFinger(Vector2 screenPosition) {
  const auto& executor = CurrControlExecutor();
  if (!executor || !executor->PaintKit() || !uiControl_) return false;
  const auto category = CurrCategoryData()->Category;
  const auto worn = gameGlobalData_->curRoleInfos()->FindMakeupData(category);
  if (!CurrItemData()) {
    const auto button = uiControl_->GetItemButton(category, worn ? worn->m_Index : kFirstInHand);
    if (!button) return false;
    SetCurDragButton(button);
  }
  return WaitsForFinger() && executor->Reaches(screenPosition);
}

void MakeupNewControl::PlayPaintEffect() {
  if (const auto guide = Host().Find<MakeupGuideControl>()) guide->StopFinger();
}

// The finger was lifted. What it has left on the face counts as after a tap, in one save.
void MakeupNewControl::PlayPaintEndEffect() {
  const auto item = CurrItemData();
  if (!item) return;
  const auto button = uiControl_ ? uiControl_->GetItemButton(item->Category, item->m_Index) : nullptr;
  const bool isNew = !makeupRoleData_->ContainsData(item.get());
  gameDB_->Batch([&] {
    if (CurrControlExecutor()->PaintKit()) {
      SaveStrokes(*item);
    } else {
      gameGlobalData_->AddMakeupItem({item->Category, item->m_Index});
    }
    GameCenterData::Instance()->SetMakeUpAchievements(GameMakeupData::IdOf(*item));
    if (button) button->UseBonus();
  });
  makeupRoleData_->SetData(*item);
  GivePoints(*item);
  if (isNew && effectControl_) effectControl_->Play(item->Category);
  if (button) SetSelectButton(button);
  sceneManage_->ShowJoy();
}

void MakeupNewControl::SaveStrokes(const Item& item) {
  MakeupStrokes strokes = CurrControlExecutor()->TakeStrokes();
  if (strokes.empty()) return;
  std::vector<MakeupCoat> coats;
  if (const auto worn = gameGlobalData_->curRoleInfos()->FindMakeupData(item.Category)) {
    coats = ReadCoats(worn->m_Coats.text);
    if (coats.empty()) coats.push_back({worn->m_Index, {}});
  }
  if (!coats.empty() && coats.back().index == item.m_Index && !coats.back().strokes.empty()) {
    std::ranges::move(strokes, std::back_inserter(coats.back().strokes));
  } else {
    coats.push_back({item.m_Index, std::move(strokes)});
  }
  const bool isCut = DropOldest(coats);
  GameCharacterMakeupData saved(item.Category, item.m_Index);
  saved.m_Coats.text = WriteCoats(coats);
  if (isCut) Repaint(saved);
  gameGlobalData_->AddMakeupItem(saved);
}

// ---- Clothes and colours

void MakeupNewControl::AddDress(const Item& item) {
  const std::string id = DressIdOf(item);
  MivoRoleDress& dress = *Role().Dress();
  switch (item.Category) {
    case C::Accessories:
    case C::Accessories_Boy:
      return dress.AddDressItem(id, {this, &MakeupNewControl::OnAccessoryAdded});
    case C::Beards:
    case C::Moustache:
      // Beards have the hair's colour.
      return dress.AddDressItem(id, [self = Ref(this)](const auto&) {
        if (self)
          GameCreateRoleTool::ChangeHairColor(self->Role(),
                                              self->gameGlobalData_->MakeupItemIndex(C::BoyHairColor));
      });
    case C::Hair:
      return AddHair(id, C::GirlHairColor);
    case C::Hair_Boy:
      return AddHair(id, C::BoyHairColor);
    case C::GirlHat:
    case C::BoyHat:
      return dress.AddDressItem(id, [self = Ref(this)](const auto&) {
        if (self) self->OnHatChanged();
      });
    case C::GirlHairColor:
    case C::BoyHairColor:
      return GameCreateRoleTool::ChangeHairColor(Role(), item.m_Index);
    case C::GirlSkinColor:
    case C::BoySkinColor:
      return GameCreateRoleTool::SetSkinColor(Role(), item.m_Index, item.Category == C::GirlSkinColor);
    default:
      return;
  }
}

// New hair comes in its own colour.
void MakeupNewControl::AddHair(const std::string& id, MivoMakeupCategory colour) {
  makeupRoleData_->Remove(colour);
  gameGlobalData_->RemoveMakeupItem(colour);
  Role().Dress()->AddDressItem(id, {this, &MakeupNewControl::OnHairAdded});
}

void MakeupNewControl::OnHairAdded(std::shared_ptr<MivoDressItemModelSet> /*item*/) {
  GameCreateRoleTool::SetHairMorph(Role());
  const C colour = gameGlobalData_->CurRoleIsGirl() ? C::GirlHairColor : C::BoyHairColor;
  makeupRoleData_->SetData(colour, 0);
  gameGlobalData_->AddMakeupItem({colour, 0});
  GameCreateRoleTool::ChangeHairColor(Role(), 0);
}

void MakeupNewControl::OnAccessoryAdded(std::shared_ptr<MivoDressItemModelSet> item) {
  OnAccessoryRemoved();
  if (!item) return;
  for (const auto& renderer : item->ItemRenderers) {
    const auto effect = renderer ? MivoSkinnedMeshEffect::Create(*renderer) : nullptr;
    if (effect) effect->particleSize = kSparkleSize;
  }
}

void MakeupNewControl::OnAccessoryRemoved() {
  if (uiControl_) uiControl_->SetAccessaryEnable();
  GameCreateRoleTool::SetNecklaceMorph(Role());
  GameCreateRoleTool::SetHairMorph(Role());  // what sits on the hair takes the place of a hat
}

void MakeupNewControl::OnHatChanged() {
  GameCreateRoleTool::SetHairMorph(Role());
}

// ---- Taking off

void MakeupNewControl::RemoveMakeupItem(const Ref<MakeupItemButton>& button) {
  button->SetUnselected();
  const Item& item = *button->MakeupItemData();
  MivoRoleDress& dress = *Role().Dress();
  switch (item.Category) {
    // Nobody is without these: the first one takes their place.
    case C::Eyebrow:
    case C::Eyecolor:
    case C::Eyecolor_Boy:
    case C::boy_eyebrow:
    case C::Hair:
    case C::Hair_Boy:
    case C::GirlHairColor:
    case C::BoyHairColor:
    case C::GirlSkinColor:
    case C::BoySkinColor:
      return UseFirstItem(item.Category);
    case C::Beards:
    case C::Moustache:
      return dress.RemoveDressItem(DressIdOf(item));
    case C::Accessories:
    case C::Accessories_Boy:
      return dress.RemoveDressItem(DressIdOf(item), {this, &MakeupNewControl::OnAccessoryRemoved});
    case C::GirlHat:
    case C::BoyHat:
      return dress.RemoveDressItem(DressIdOf(item), {this, &MakeupNewControl::OnHatChanged});
    default:
      makeupRoleData_->Remove(item.Category);
      gameGlobalData_->RemoveMakeupItem(item.Category);
      clearTag_ = MakeupClearButton::TagOf(item.Category);
      MivoMakeupControl::OnClear(item.Category);
  }
}

void MakeupNewControl::UseFirstItem(MivoMakeupCategory category) {
  const auto first = uiControl_ ? uiControl_->GetItemButton(category, 0) : nullptr;
  if (first) Apply(first);
}

void MakeupNewControl::OnClear(MivoMakeupCategory category) {
  if (!uiControl_) return;
  MivoMakeupControl::OnClear(category);
  makeupRoleData_->SetData(category, 0);
  if (const auto first = uiControl_->GetItemButton(category, 0)) first->SetSelected();
}

void MakeupNewControl::PlayFaceEffect() {
  for (const auto& effect : particleClearTags_) {
    if (effect->tag != clearTag_) continue;
    if (std::exchange(one_, false)) MivoAudio::PlaySound(MivoAudioID::Button_Click_03);
    const auto particles = effect->Host().Get<Particles>();
    // Still at it: the next one comes without a sound.
    if (particles && particles->Playing()) return;
    if (particles) particles->Play();
  }
  one_ = true;
}

// ---- Others' faces

void MakeupNewControl::SetRandomEye(const MivoRoleEntity& role) {
  const auto eyes = role.Body()->GetRenderer(MivoRoleRendererID::EyeBall);
  const auto texture = Resources::Load<Texture>(Format("texture/eye/eyecolor_{0:D3}", Random::Int(1, 11)));
  if (eyes && texture) eyes->OwnMaterial()->SetTexture(texture);
}

void MakeupNewControl::ChangeMakeupTexture(const MivoRoleEntity& role, MivoMakeupCategory category,
                                           int index) {
  const bool isBrow = category == C::Eyebrow;
  GameCreateRoleTool::SetMakeupChangeTexture(
      role, {isBrow ? C::Eyebrow : C::Eyecolor, index},
      isBrow ? MivoRoleRendererID::EyeBrow : MivoRoleRendererID::EyeBall);
}

}  // namespace Game
