#include "game/progress/GameCreateRoleTool.h"

#include <algorithm>

#include "characters/MivoAssetControl.h"
#include "characters/MivoDressStateModel.h"
#include "characters/MivoMakeupControlExecutor.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/assets/Resources.h"
#include "engine/core/Guard.h"
#include "engine/core/Preferences.h"
#include "game/progress/GameDressupData.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/HairColorData.h"
#include "game/progress/PaintedFaces.h"
#include "game/progress/SkinColours.h"
#include "studio/modules/MivoRoot.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

constexpr char kFirstLayer[] = "_LayerTex1", kSecondLayer[] = "_LayerTex2";

// A girl's or a boy's "hair", "hat" and so on.
bool IsA(const MivoDressItemModelSet& item, std::string_view kind) {
  return item.ItemHolder->Category().id.ends_with(kind);
}

bool Wears(const MivoRoleEntity& role, std::string_view kind) {
  return std::ranges::any_of(role.Dress()->GetAllDressItems(),
                             [kind](const auto& item) { return IsA(*item, kind); });
}

void SetFirstBlendShape(const MivoDressItemModelSet& item, bool isOn) {
  if (!item.ItemRenderers.empty() && item.ItemRenderers.front()) {
    item.ItemRenderers.front()->SetBlendShape(0, isOn ? 100 : 0);
  }
}

Ref<MivoRoleEntity> CreateRole(const Ref<SceneObject>& parent, const GameRoleDB& roleDB, bool recordDress) {
  return MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole(EnumName(roleDB.roleID), roleDB.name,
                                                                  parent, recordDress);
}

void ApplyTeamLooks(const MivoRoleEntity& role, const TeamRoleData& data) {
  GameCreateRoleTool::FitClothes(role, data.roleDB->roleID);
  GameCreateRoleTool::SetHomeData(role, data);
  GameCreateRoleTool::SetAllMakeupData(role, *data.roleDB);
  // Friends are children. The roster's beards stay on record, since saved crews have them, but nobody sees
  // them.
  for (const char* grownUp : {"boy_beards", "boy_moustache"})
    role.Dress()->SetDressItemsActiveByCategory(grownUp, false);
}

// Colours, eyes and eyebrows. False for what is painted.
bool ApplyQuickly(const MivoRoleEntity& role, const GameCharacterMakeupData& makeup) {
  switch (makeup.m_CurMakeupCategory) {
    case C::Eyebrow:
    case C::boy_eyebrow:
      GameCreateRoleTool::SetMakeupChangeTexture(role, makeup, MivoRoleRendererID::EyeBrow);
      return true;
    case C::Eyecolor:
    case C::Eyecolor_Boy:
      GameCreateRoleTool::SetMakeupChangeTexture(role, makeup, MivoRoleRendererID::EyeBall);
      return true;
    case C::GirlHairColor:
    case C::BoyHairColor:
      GameCreateRoleTool::ChangeHairColor(role, makeup.m_Index);
      return true;
    case C::GirlSkinColor:
    case C::BoySkinColor:
      GameCreateRoleTool::SetSkinColor(role, makeup.m_Index, makeup.m_CurMakeupCategory == C::GirlSkinColor);
      return true;
    default:
      return false;
  }
}

using Makeup = ListOf<GameCharacterMakeupData>;

// Paints saved makeup on one of the head's two layers, which is clean at first.
std::shared_ptr<Texture> PaintLayer(const Ref<SkinRenderer>& head, const std::string& property,
                                    const Makeup& makeup) {
  constexpr int kSize = 512;
  const auto clean = std::make_shared<Texture>(kSize, kSize);
  clean->SetPixels(std::vector<Colour32>(kSize * kSize, {255, 255, 255, 0}));
  head->OwnMaterial()->SetTexture(property, clean);
  MivoMakeupControlPaint painter(head, property, property == kSecondLayer);
  for (const auto& entry : makeup) GameCreateRoleTool::Paint(painter, *entry);
  return head->OwnMaterial()->Texture(property);
}

void ShowLayer(const MivoRoleEntity& role, const std::string& property, const Makeup& makeup) {
  const Ref<SkinRenderer> head = role.Body()->GetRenderer(MivoRoleRendererID::Head);
  if (!head || makeup.empty()) return;
  std::string all = property;
  bool hasStrokes = false;
  for (const auto& entry : makeup) {
    all += " " + EnumName(entry->m_CurMakeupCategory) + std::to_string(entry->m_Index) + ":" +
           entry->m_Coats.text;
    hasStrokes |= !entry->m_Coats.text.empty();
  }
  if (const auto known = PaintedFaces::Find(all)) {
    head->OwnMaterial()->SetTexture(property, known);
  } else {
    PaintedFaces::Keep(all, PaintLayer(head, property, makeup), hasStrokes);
  }
}

}  // namespace

Ref<MivoRoleEntity> GameCreateRoleTool::CreateTeamRoleEntity(const Ref<SceneObject>& parent,
                                                             TeamPosition position) {
  const auto global = MivoRoot::GetInstance<GameGlobalData>();
  const auto team = global->gameRoleStateModel()->TeamData();
  return CreateTeamRoleEntity(parent, team->GetRole(position, global->CurRoleIsGirl()).get());
}

Ref<MivoRoleEntity> GameCreateRoleTool::CreateTeamRoleEntity(const Ref<SceneObject>& parent,
                                                             const TeamRoleData* data) {
  if (!data) return nullptr;
  Ref<MivoRoleEntity> role;
  MivoRoot::GetInstance<IGameDB>()->Batch([&] {
    // Its own clothes go on once; after that the player decides, in the team club. The settings cannot tell:
    // sisters share them, and another phone has others.
    const std::string key = MivoRoleControl::GetRoleKey(EnumName(data->roleDB->roleID), data->roleDB->name);
    const bool isDressed = !MivoRoot::GetInstance<MivoDressStateModel>()->GetRoleDressItems(key).empty();
    role = CreateRole(parent, *data->roleDB, true);
    if (!role) return;
    if (!isDressed) role->Dress()->AddDressItem(data->dressItems);
    Guard(role.Get(), [&] { Preferences::Set(key, 1); });  // older versions look there
  });
  if (!role) return nullptr;
  ApplyTeamLooks(*role, *data);
  return role;
}

Ref<MivoRoleEntity> GameCreateRoleTool::RestoreTeamRoleEntity(const Ref<SceneObject>& parent,
                                                              const TeamRoleData* data) {
  const Ref<MivoRoleEntity> role = data ? CreateRole(parent, *data->roleDB, false) : nullptr;
  if (!role) return nullptr;
  role->Dress()->AddDressItem(data->dressItems);
  ApplyTeamLooks(*role, *data);
  return role;
}

Ref<MivoRoleEntity> GameCreateRoleTool::CreateRoleEntity(const Ref<SceneObject>& parent,
                                                         const GameRoleDB& roleDB) {
  const Ref<MivoRoleEntity> role = CreateRole(parent, roleDB, true);
  if (role) SetAllMakeupData(*role, roleDB);
  return role;
}

void GameCreateRoleTool::FitClothes(const MivoRoleEntity& role, GameRoleID roleId) {
  SetHairMorph(role);
  SetNecklaceMorph(role);
  GameDressupData::ReplaceDoubleMaterials(role, roleId);
}

void GameCreateRoleTool::SetHairMorph(const MivoRoleEntity& role) {
  for (const auto& item : role.Dress()->GetAllDressItems()) {
    if (!IsA(*item, "hair")) continue;
    SetFirstBlendShape(*item, Wears(role, "hat"));
    return;
  }
}

// Of the accessories only necklaces have another shape.
void GameCreateRoleTool::SetNecklaceMorph(const MivoRoleEntity& role) {
  for (const auto& item : role.Dress()->GetAllDressItems()) {
    if (IsA(*item, "accessory")) SetFirstBlendShape(*item, Wears(role, "outfitter"));
  }
}

void GameCreateRoleTool::RestoreLooks(const MivoRoleEntity& role, GameRoleID roleId) {
  FitClothes(role, roleId);
  SetAllMakeupData(role, *MivoRoot::GetInstance<GameGlobalData>()->roleInfos(roleId));
}

void GameCreateRoleTool::SetHomeData(const MivoRoleEntity& role, const TeamRoleData& data) {
  if (GenderOf(data.roleDB->roleID) != RoleGender::Female) return;
  using enum MivoRoleRendererID;
  for (const MivoRoleRendererID part : {EyeBall, Head, EyeBrow, Eyelash}) {
    if (const auto renderer = role.Body()->GetRenderer(part)) renderer->SetBlendShape(data.teamIndex, 100);
  }
}

void GameCreateRoleTool::SetAllMakeupData(const MivoRoleEntity& role,
                                          const ListOf<GameCharacterMakeupData>& makeup) {
  Makeup first, second;
  for (const auto& entry : makeup) {
    if (!entry || ApplyQuickly(role, *entry)) continue;
    const auto category =
        MivoRoot::GetInstance<IMivoMakeupData>()->GetCategoryData(entry->m_CurMakeupCategory);
    if (!category) {
      Log::Error(EnumName(entry->m_CurMakeupCategory));
    } else if (category->PaintData) {
      (category->PaintLayer == MivoMakeupPaintLayer::Head_Layer2 ? second : first).push_back(entry);
    }
  }
  ShowLayer(role, kFirstLayer, first);
  ShowLayer(role, kSecondLayer, second);
}

void GameCreateRoleTool::Paint(MivoMakeupControlExecutorBase& executor,
                               const GameCharacterMakeupData& makeup) {
  auto coats = ReadCoats(makeup.m_Coats.text);
  if (coats.empty()) coats.push_back({makeup.m_Index, {}});
  const auto catalogue = MivoRoot::GetInstance<IMivoMakeupData>();
  MivoMakeupPaintKit* kit = executor.PaintKit();
  if (kit) kit->SetComposing(false);
  for (const MakeupCoat& coat : coats) {
    const auto item = catalogue->GetItem(makeup.m_CurMakeupCategory, coat.index);
    if (!item) continue;
    executor.OnCategoryItemChanged(item);
    executor.PaintCoat(coat);
  }
  if (kit) kit->SetComposing(true);
}

void GameCreateRoleTool::SetSampleMakeupData(const MivoRoleEntity& role,
                                             const ListOf<GameCharacterMakeupData>& makeup) {
  for (const auto& entry : makeup) {
    if (entry) ApplyQuickly(role, *entry);
  }
}

void GameCreateRoleTool::SetMakeupChangeTexture(const MivoRoleEntity& role,
                                                const GameCharacterMakeupData& makeup,
                                                MivoRoleRendererID renderer) {
  const auto item =
      MivoRoot::GetInstance<IMivoMakeupData>()->GetItem(makeup.m_CurMakeupCategory, makeup.m_Index);
  const auto texture = item ? Resources::Load<Texture>(item->m_TexturePath) : nullptr;
  const auto part = role.Body()->GetRenderer(renderer);
  if (texture && part && part->OwnMaterial()) part->OwnMaterial()->SetTexture(texture);
}

void GameCreateRoleTool::ChangeHairColor(const MivoRoleEntity& role, int index) {
  HairColorData::SetHairMaterial(role, index);
}

void GameCreateRoleTool::SetSkinColor(const MivoRoleEntity& role, int index, bool isGirl) {
  Log::Info("colorindex : " + std::to_string(index));
  const SkinColour& skin = kSkinColours[std::clamp(index, 0, static_cast<int>(std::size(kSkinColours)) - 1)];
  const Vector3 parts = (isGirl ? skin.girl : skin.boy) / 255.0f;
  const Colour colour(parts.r, parts.g, parts.b);
  if (const auto head = role.Body()->GetRenderer(MivoRoleRendererID::Head))
    head->OwnMaterial()->SetColour(colour);
  if (const auto body = role.Body()->GetRenderer(MivoRoleRendererID::Body)) {
    for (const auto& material : body->OwnMaterials()) material->SetColour(colour);
  }
}

std::vector<std::string> GameCreateRoleTool::GetRandomDressData(RoleGender gender) {
  const bool isGirl = gender == RoleGender::Female;
  const std::string role = isGirl ? "Mivo" : "Vade", prefix = isGirl ? "girl_" : "boy_";
  const auto config = MivoRoot::GetInstance<MivoAssetControl>()->ConfigHolder();
  std::vector<std::string> ids;
  for (const char* part : {"top", "bottom", "shoes"}) {
    if (const auto item = config->GetRoleRandomItemHolder(role, "common", prefix + part, false))
      ids.push_back(item->id);
  }
  if (const auto hair = config->GetRandomItemHolder(prefix + "hair")) ids.push_back(hair->id);
  return ids;
}

}  // namespace Game
