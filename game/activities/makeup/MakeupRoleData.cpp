#include "game/activities/makeup/MakeupRoleData.h"

#include <algorithm>

namespace Game {
namespace {

using C = MivoMakeupCategory;

constexpr C kRecorded[] = {
    C::Painting,     C::Eyebrow,     C::Eyecolor,     C::Eyelash,          C::Eyeline,      C::Eyeshadow,
    C::Lipgloss,     C::Lipstick,    C::Cheek,        C::ForeheadPainting, C::Eyecolor_Boy, C::Cheek_Boy,
    C::Painting_Boy, C::boy_eyebrow, C::BoySkinColor, C::GirlSkinColor,    C::BoyHairColor, C::GirlHairColor,
};

}  // namespace

MakeupRoleData::MakeupRoleData() {
  for (const C category : {C::Eyecolor, C::Eyecolor_Boy, C::Eyebrow, C::boy_eyebrow, C::BoySkinColor,
                           C::GirlSkinColor, C::BoyHairColor, C::GirlHairColor}) {
    saved_[category] = 0;
  }
}

void MakeupRoleData::SetData(MivoMakeupCategory category, int index) {
  if (std::ranges::count(kRecorded, category) > 0) saved_[category] = index;
}

void MakeupRoleData::RemoveAll() {
  for (const C category : {C::Painting, C::Painting_Boy, C::Cheek, C::Eyeshadow}) saved_.erase(category);
}

bool MakeupRoleData::ContainsData(MivoMakeupCategory category, int index) const {
  const auto found = saved_.find(category);
  return found != saved_.end() && found->second == index;
}

int MakeupRoleData::GetTextureIndex(MivoMakeupCategory category) const {
  const auto found = saved_.find(category);
  return found == saved_.end() ? -1 : found->second;
}

}  // namespace Game
