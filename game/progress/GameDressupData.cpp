#include "game/progress/GameDressupData.h"

#include <algorithm>

#include "characters/MivoRoleDress.h"

namespace Game {
namespace {

// These coats have no sleeves.
constexpr std::string_view kOpenCoats[] = {"boy_outfitter_005", "boy_outfitter_009"};

// Parts of a mesh past the last material are not drawn.
void ShowParts(const MivoDressItemModelSet& item, bool onlyFirst) {
  for (const auto& renderer : item.ItemRenderers) {
    if (!renderer || renderer->Materials().empty() || !renderer->Mesh()) continue;
    const int count = onlyFirst ? 1 : std::max(1, renderer->Mesh()->SubMeshCount());
    Renderer::MaterialList materials;
    for (int i = 0; i < count; ++i) materials.push_back(renderer->OwnMaterial()->Copy());
    renderer->SetMaterials(std::move(materials));
  }
}

}  // namespace

std::string GameDressupData::GetSuffix(EDressupCategory category) {
  switch (category) {
    case EDressupCategory::Bottom:
      return "bottom";
    case EDressupCategory::Coat:
      return "outfitter";
    case EDressupCategory::Hat:
      return "hat";
    case EDressupCategory::Necklace:
      return "accessory";
    case EDressupCategory::Shoes:
      return "shoes";
    case EDressupCategory::Tops:
      return "top";
    case EDressupCategory::Bracelet:
      return "bracelet";
    case EDressupCategory::Glasses:
      return "glasses";
    case EDressupCategory::Moustache:
      return "moustache";
    case EDressupCategory::Beards:
      return "beards";
    case EDressupCategory::None:
      break;
  }
  return "";
}

std::string GameDressupData::GetHolderKeyByRoleIdAndCategory(GameRoleID role, EDressupCategory category) {
  return GetPrefix(role) + "_" + GetSuffix(category);
}

EDressupCategory GameDressupData::CategoryOf(const MivoDressItemHolder& item) {
  const std::string& id = item.Category().id;
  const std::string suffix = id.substr(id.find('_') + 1);
  using enum EDressupCategory;
  for (const auto category :
       {Bottom, Coat, Hat, Necklace, Shoes, Tops, Bracelet, Glasses, Moustache, Beards}) {
    if (GetSuffix(category) == suffix) return category;
  }
  return None;
}

bool GameDressupData::IsLockedAsWhole(EDressupCategory category) {
  return category == EDressupCategory::Bottom || category == EDressupCategory::Coat;
}

MivoLockType GameDressupData::LockOf(EDressupCategory category, int index) {
  const bool wantsVideo = !IsLockedAsWhole(category) && index % 3 == 2;
  return wantsVideo ? MivoLockType::RV : MivoLockType::Non;
}

bool GameDressupData::IsPrize(const std::string& itemId) {
  return itemId.find("suit") != std::string::npos;
}

bool GameDressupData::CheckDressupByCategory(const std::string& categoryKey, const MivoRoleEntity& role) {
  return !role.Dress()->GetDressIdsByCategory(categoryKey).empty();
}

bool GameDressupData::CheckCoatType(const std::string& coatKey, const MivoRoleEntity& role) {
  const auto coats = role.Dress()->GetDressIdsByCategory(coatKey);
  const bool isOpen = std::ranges::any_of(coats, [](const std::string& coat) {
    return std::ranges::any_of(kOpenCoats,
                               [&](std::string_view id) { return coat.find(id) != std::string::npos; });
  });
  return !isOpen && !coats.empty();
}

void GameDressupData::ReplaceDoubleMaterials(const MivoRoleEntity& role, GameRoleID roleId) {
  const std::string coatKey = GetHolderKeyByRoleIdAndCategory(roleId, EDressupCategory::Coat);
  const bool wearsCoat = CheckDressupByCategory(coatKey, role);
  for (const auto& top : role.Dress()->GetDressItemsByCategory(
           GetHolderKeyByRoleIdAndCategory(roleId, EDressupCategory::Tops))) {
    ShowParts(*top, wearsCoat);
  }
  if (GenderOf(roleId) == RoleGender::Female) return;
  if (const auto body = role.Dress()->GetDressItem("boy_body"))
    ShowParts(*body, CheckCoatType(coatKey, role));
}

}  // namespace Game
