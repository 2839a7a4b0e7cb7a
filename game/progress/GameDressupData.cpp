#include "game/progress/GameDressupData.h"

#include <algorithm>

#include "characters/AnimationConfig.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Random.h"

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
    for (int i = 0; i < count; ++i) materials.push_back(renderer->Materials().front()->Copy());
    renderer->SetMaterials(std::move(materials));
  }
}

using A = AnimationConfig;
using Poses = std::vector<KvAnimation>;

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

PoseAnimationData::PoseAnimationData(KvAnimation standby, Poses poses, int idlesBetweenPoses)
    : standbyData_(std::move(standby)),
      poseData_(std::move(poses)),
      idlesBetween_(idlesBetweenPoses),
      playsNum_(idlesBetweenPoses) {}

KvAnimation PoseAnimationData::GetNextAnimData() {
  if (back_ || idlesBetween_ == 0) return standbyData_;
  if (playsNum_ > 0) {
    --playsNum_;
    return standbyData_;
  }
  playsNum_ = idlesBetween_;
  return poseData_[static_cast<std::size_t>(getRandomIndex())];
}

int PoseAnimationData::getRandomIndex() {
  const int count = static_cast<int>(poseData_.size());
  if (count < 2) return 0;
  int index = oldIndex_;
  while (index == oldIndex_) index = Random::Int(0, count);
  return oldIndex_ = index;
}

GameDressupAnimationData::GameDressupAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::COM_STANDBY : A::DU_STANDBY_B,
                        isGirl ? Poses{A::DU_HEAD, A::DU_JACKET, A::DU_PANTS}
                               : Poses{A::DU_BOTTOM_B, A::DU_NO_B, A::DU_OK_B, A::DU_SHOSE_B, A::DU_TOP_B},
                        0) {}

GamePhotoGirlAnimationData::GamePhotoGirlAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::MATCH_STANDBY : A::MATCH_WIN_STANDBY_B,
                        isGirl ? Poses{A::MATCH_STANDBY, A::MATCH_POSE01, A::MATCH_POSE02, A::PHOTO_DANCE}
                               : Poses{A::MATCH_WIN_STANDBY_B, A::PHOTO_01_B, A::PHOTO_02_B, A::PHOTO_03_B,
                                       A::PHOTO_04_B, A::PHOTO_DANCE_B},
                        2) {}

GamePhotoTwoCharacterAnimationData::GamePhotoTwoCharacterAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::MATCH_STANDBY : A::MATCH_WIN_STANDBY_B,
                        isGirl ? Poses{A::MATCH_PROVOCATION, A::MATCH_PROVOCATION02, A::MATCH_PROVOCATION03}
                               : Poses{A::MATCH_PROVOCATION_B, A::MATCH_PROVOCATION01_B,
                                       A::MATCH_PROVOCATION02_B, A::MATCH_PROVOCATION03_B},
                        1) {}

}  // namespace Game
