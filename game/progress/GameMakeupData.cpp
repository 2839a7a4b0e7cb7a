#include "game/progress/GameMakeupData.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "foundation/Lists.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;
using L = MivoMakeupPaintLayer;

// How a category is put on.
enum class Kind { Swap, Paint, Other };

struct CategoryRow {
  C category;
  const char* icon;
  Kind kind;
  L layer;
  const char* mask = "";  // for painting
  int canvasLayer = 0;
};

// Girls first, then boys, in the order of their buttons.
constexpr CategoryRow kCategories[] = {
    {C::Eyeshadow, "girl_eyeshadows", Kind::Paint, L::Head_Layer2, "Eyeshadow"},
    {C::Lipstick, "girl_lipsticks", Kind::Paint, L::Head_Layer1, "lipstick"},
    // Below the paintings, and not on the skin itself, whose colour would swallow it.
    {C::Cheek, "girl_cheek", Kind::Paint, L::Head_Layer1, "cheek", -1},
    {C::Painting, "painting", Kind::Paint, L::Head_Layer1, "", 1},
    {C::Hair, "girl_hair", Kind::Other, L::Head},
    {C::GirlHairColor, "hair", Kind::Other, L::Head},
    {C::Accessories, "girl_accessories", Kind::Other, L::Head},
    {C::Eyebrow, "girl_eyebrows", Kind::Swap, L::EyeBrow},
    {C::Eyecolor, "girl_lenses", Kind::Swap, L::Eye},
    {C::GirlSkinColor, "skincolor", Kind::Other, L::Head},
    {C::Painting_Boy, "painting", Kind::Paint, L::Head_Layer1, "", 1},
    {C::Hair_Boy, "boy_hair", Kind::Other, L::Head},
    {C::BoyHairColor, "hair", Kind::Other, L::Head},
    {C::Accessories_Boy, "boy_accessories", Kind::Other, L::Head},
    {C::Beards, "boy_beards", Kind::Other, L::Head},
    {C::Moustache, "boy_moustache", Kind::Other, L::Head},
    {C::boy_eyebrow, "boy_eyebrows", Kind::Swap, L::EyeBrow},
    {C::Eyecolor_Boy, "boy_lenses", Kind::Swap, L::Eye},
    {C::BoySkinColor, "skincolor", Kind::Other, L::Head},
};

struct ItemRow {
  C category;
  const char* icon;
  const char* texture = "";
};

constexpr ItemRow kItems[] = {
    {C::Cheek, "Sprite/cheek/cheek_{0:D2}", "texture/cheek/cheek_{0:D3}"},
    {C::Lipstick, "Sprite/lipstick/lipstick{0:D2}", "texture/lipstick/lipstick_{0:D3}"},
    {C::Painting, "Sprite/tattoo/tattoo_{0:D3}", "texture/painting/girl_tattoo_{0:D3}"},
    {C::Eyebrow, "Sprite/eyebrow/eyebrow_{0:D3}", "texture/eyebrow/eyebrow_{0:D3}"},
    {C::Eyecolor, "Sprite/eyecolor/coloreye_{0:D3}", "texture/eye/eye_{0:D3}"},
    {C::Eyelash, "Sprite/eyelash/eyelash{0:D2}", "texture/eyelash/eyelash_{0:D3}"},
    {C::Eyeline, "Sprite/eyeline/eyeline{0:D2}", "texture/eyeline/eyeline_{0:D3}"},
    {C::Eyeshadow, "Sprite/eyeshadow/eyeshadow_{0:D2}", "texture/eyeshadow/eyeshadow_{0:D3}"},
    {C::Hair, "Sprite/girl_hair/girls_hairs_{0:D3}"},
    {C::Accessories, "Sprite/girls_accessories/girl_accessory_{0:D3}"},
    {C::Beards, "Sprite/boys_beards/beards_{0:D3}"},
    {C::Moustache, "Sprite/boys_moustache/boy_moustache_{0:D3}"},
    {C::Eyecolor_Boy, "Sprite/eyecolor/coloreye_{0:D3}", "texture/eye/eye_{0:D3}"},
    {C::Hair_Boy, "Sprite/boys_hairs/Hairs_{0:D3}"},
    {C::Painting_Boy, "Sprite/tattoo/tattoo_{0:D3}", "texture/boypainting/boy_tattoo_{0:D3}"},
    {C::Accessories_Boy, "Sprite/boys_accessories/boy_accessory_{0:D3}"},
    {C::boy_eyebrow, "Sprite/boy_brow/boy_brow_{0:D3}", "texture/boy_brow/boy_brow_{0:D3}"},
    {C::GirlHairColor, "Sprite/hair/hair_color_{0:D3}"},
    {C::BoyHairColor, "Sprite/hair/hair_color_{0:D3}"},
    {C::GirlSkinColor, "Sprite/skin/skincolor_{0:D3}"},
    {C::BoySkinColor, "Sprite/skin/skincolor_{0:D3}"},
};

constexpr int kHighestNumber = 99;
constexpr int kHats = 7, kHatColours = 4;

struct DressRow {
  C category;
  const char* prefix;
};
constexpr DressRow kDresses[] = {
    {C::Beards, "boy_beards"},       {C::Accessories, "girl_accessory"},
    {C::Hair, "girl_hair"},          {C::GirlHairColor, "girl_hair"},
    {C::Hair_Boy, "boy_hair"},       {C::BoyHairColor, "boy_hair"},
    {C::Moustache, "boy_moustache"}, {C::Accessories_Boy, "boy_accessory"},
    {C::GirlHat, "girl_hat"},        {C::BoyHat, "boy_hat"},
};

bool IsHat(C category) {
  return category == C::GirlHat || category == C::BoyHat;
}
bool IsOneOf(C category, std::initializer_list<C> list) {
  return std::ranges::count(list, category) > 0;
}

IMivoMakeupData::Items MakeItems(const ItemRow& row) {
  IMivoMakeupData::Items items;
  // All that the package has. Numbers may be missing: there is no eighth hairstyle for boys.
  for (int i = 0; i < kHighestNumber; ++i) {
    const std::string icon = Format(row.icon, i + 1), texture = Format(row.texture, i + 1);
    if (!Resources::Has(texture.empty() ? icon : texture)) continue;
    auto item = std::make_shared<MivoMakeupItemData>();
    item->m_Index = i;
    item->Category = row.category;
    item->m_IconPaths = {icon};
    item->m_TexturePath = texture;
    items.push_back(std::move(item));
  }
  return items;
}

IMivoMakeupData::Items MakeHats(C category) {
  IMivoMakeupData::Items items;
  for (int i = 0; i < kHats * kHatColours; ++i) {
    const int hat = i / kHatColours + 1, colour = i % kHatColours + 1;
    auto item = std::make_shared<MivoMakeupItemData>();
    item->m_Index = i;
    item->Category = category;
    item->m_IconPaths = {Format("Sprite/girl_hat/boy_hat_{0:D3}", hat),
                         Format("Sprite/girl_hat/girl_hat_{0:D3}_mat_001_color_{1:D3}", hat, colour)};
    items.push_back(std::move(item));
  }
  return items;
}

}  // namespace

GameMakeupData::GameMakeupData() {
  const auto swap = std::make_shared<MivoMakeupCategoryPaintData>();
  for (const CategoryRow& row : kCategories) {
    auto category = std::make_shared<MivoMakeupCategoryData>();
    category->Category = row.category;
    category->m_IconNormalPath = std::string("Sprite/Category/") + row.icon;
    category->m_ItemTemplatesPath = "prefabs/Makeup_Item";
    category->PaintLayer = row.layer;
    if (row.kind == Kind::Swap) category->PaintData = swap;
    if (row.kind == Kind::Paint) {
      const std::string mask = row.mask;
      category->PaintData = std::make_shared<MivoMakeupCategoryPaintData>(MivoMakeupCategoryPaintData{
          MivoMakeupPaintType::PaintTexture, mask.empty() ? "" : "mask/" + mask + "_mask", "brush/brush",
          Vector2(GetPaintSize(row.category)), row.canvasLayer});
    }
    categories_.push_back(std::move(category));
  }

  for (const ItemRow& row : kItems) items_[row.category] = MakeItems(row);
  items_[C::Cheek_Boy] = items_[C::Eyeshadow];
  for (const C hat : {C::GirlHat, C::BoyHat}) items_[hat] = MakeHats(hat);
}

std::shared_ptr<MivoMakeupCategoryData> GameMakeupData::GetCategoryData(MivoMakeupCategory category) {
  return FirstWhere(categories_, [category](const auto& data) { return data.Category == category; });
}

const IMivoMakeupData::Items& GameMakeupData::GetItemList(MivoMakeupCategory category) {
  return items_[category];
}

std::string GameMakeupData::GetMaterialProperty(MivoMakeupPaintLayer layer) {
  if (layer == L::Head_Layer1) return "_LayerTex1";
  return layer == L::Head_Layer2 ? "_LayerTex2" : "";
}

float GameMakeupData::GetPaintSize(MivoMakeupCategory category) {
  const bool isBroad =
      ShouldRecord(category) || IsOneOf(category, {C::Eyelash, C::Eyeshadow, C::Lipgloss, C::Lipstick});
  return isBroad ? 40 : 32;
}

bool GameMakeupData::ShouldRecord(MivoMakeupCategory category) {
  return category == C::Painting || category == C::Painting_Boy;
}

std::string GameMakeupData::IdOf(const MivoMakeupItemData& item) {
  return Format("{0}_{1:D3}", EnumName(item.Category), item.m_Index);
}

std::string GameMakeupData::MakeupCategory2DressUpCategory(MivoMakeupCategory category) {
  const auto* row = std::ranges::find(kDresses, category, &DressRow::category);
  return row == std::end(kDresses) ? "" : row->prefix;
}

std::string GameMakeupData::GetDressId(MivoMakeupCategory category, int n) {
  const std::string prefix = MakeupCategory2DressUpCategory(category);
  if (prefix.empty()) return "";
  if (!IsHat(category)) return Format("{0}_{1:D3}", prefix, n);
  return Format("{0}_{1:D3}_{2:D3}", prefix, (n - 1) / kHatColours + 1, (n - 1) % kHatColours + 1);
}

bool GameMakeupData::IsPaintingType(MivoMakeupCategory category) {
  return category < C::Beards || category > C::GirlSkinColor ||
         IsOneOf(category, {C::Eyecolor_Boy, C::Cheek_Boy, C::Painting_Boy, C::boy_eyebrow});
}

bool GameMakeupData::IsGirlMakeupItem(MivoMakeupCategory category) {
  return category < C::Beards || category > C::BoySkinColor ||
         IsOneOf(category, {C::Accessories, C::Hair, C::girl_bracelet, C::girl_headdress, C::GirlHairColor,
                            C::GirlHat});
}

bool GameMakeupData::MakeupRVCategory(MivoMakeupCategory category) {
  return IsOneOf(category, {C::Eyecolor, C::Lipgloss, C::Lipstick, C::Painting, C::Eyecolor_Boy,
                            C::Accessories_Boy, C::Moustache, C::GirlHairColor, C::BoyHairColor});
}

MivoLockType GameMakeupData::LockOf(MivoMakeupCategory category, int index) {
  const bool isSkin = IsOneOf(category, {C::BoySkinColor, C::GirlSkinColor});
  const bool wantsVideo = !MakeupRVCategory(category) && !isSkin && index % 3 == 1;
  return wantsVideo ? MivoLockType::RV : MivoLockType::Non;
}

GridInfo GameMakeupData::GetGridInfo(MivoMakeupCategory category) {
  GridInfo grid;
  grid.padding = {.top = 25, .bottom = 25};
  grid.cellSize = {168, category == C::Beards ? 135 : 125};
  grid.spacing = {0, IsOneOf(category, {C::Hair, C::Hair_Boy}) ? 100 : 30};
  if (category == C::Lipstick) grid.spacing.y = -30;
  return grid;
}

MakeupItemBGInfo GameMakeupData::GetSelectBGinfo(MivoMakeupCategory category, int index) {
  const auto mark = [](Vector2 size, Vector2 position, Vector2 lock = {0, 28}) {
    return MakeupItemBGInfo{size, position, lock, true};
  };
  switch (category) {
    case C::Eyebrow:
    case C::Cheek:
    case C::boy_eyebrow:
      return mark({160, 140}, {-2, 9});
    case C::Lipgloss:
    case C::Lipstick:
      return mark({168, 80}, {0, 4}, {0, 55});
    case C::Painting:
    case C::Painting_Boy:
    case C::Moustache:
      return mark({168, 150}, {0, 10});
    case C::Beards:  // the eighth has a taller card
      return index == 7 ? mark({168, 180}, {0, 15}) : mark({168, 140}, {0, 30});
    case C::Accessories:
    case C::Accessories_Boy:
      return mark({160, 150}, {-2, 4});
    case C::Hair:
    case C::Hair_Boy:
      return mark({168, 190}, {0, 0});
    default:
      return {};
  }
}

}  // namespace Game
