// Fills the lists of the rooms in which a face is seen close up, as a player would see them.
#pragma once

#include <algorithm>
#include <cstdlib>
#include <string>

#include "engine/assets/Resources.h"
#include "engine/core/Enum.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "game/progress/GameMakeupData.h"

namespace engine {

inline Ref<SceneObject> PutBelow(const Ref<SceneObject>& parent, const std::string& path) {
  const Ref<SceneObject> object = Instantiate(Resources::Load<Template>(path));
  object->SetParent(parent, Keep::Local);
  return object;
}

// As large as the sprite, but at most so large.
inline void ShowSprite(const Ref<SceneObject>& object, const std::string& path, float most) {
  const auto image = object->Get<Image>();
  image->SetSprite(Resources::Load<Sprite>(path));
  image->UseSpriteSize();
  UiRect& rect = *UiRect::Of(*object);
  const Vector2 size = rect.Size();
  rect.SetExtraSize(size * std::min(1.0f, most / std::max(size.x, size.y)));
}

// A row that is too long begins at its left end.
inline void AlignRow(const Ref<SceneObject>& row) {
  UiRect& rect = *UiRect::Of(*row);
  float width = 0;
  for (const auto& button : row->Children()) width += UiRect::Of(*button)->Width();
  if (width <= rect.Width()) return;
  rect.SetAnchorHigh({0, 1});
  rect.SetPivot({0, 0.5f});
  rect.SetExtraSize({width, 0});
  rect.SetOffset(Vector3(0));
}

// "Lipstick:3" opens that category, with its third item put on.
inline void FillMakeup(const std::string& wish) {
  using Game::GameMakeupData;
  const std::size_t colon = wish.find(':');
  const std::string chosen = wish.substr(0, colon);
  const int worn = std::atoi(wish.c_str() + colon + 1) - 1;
  GameMakeupData data;
  const auto& categories = data.GetCategoryList();
  const auto open = std::ranges::find_if(
      categories, [&](const auto& category) { return EnumName(category->Category) == chosen; });
  if (open == categories.end()) return;
  const bool isGirl = GameMakeupData::IsGirlMakeupItem((*open)->Category);
  const Ref<SceneObject> row = Scenes::Find("Categories/Window/Grid");
  for (const auto& category : categories) {
    if (GameMakeupData::IsGirlMakeupItem(category->Category) != isGirl) continue;
    const Ref<SceneObject> button = PutBelow(row, "prefabs/Makeup_Category"), icon = button->Child("Icon");
    const bool isChosen = category == *open, hasVideo = GameMakeupData::MakeupRVCategory(category->Category);
    icon->Get<Image>()->SetSprite(Resources::Load<Sprite>(category->m_IconNormalPath));
    if (isChosen) icon->Get<Image>()->SetColour({0.94f, 0.376f, 0.62f, 1});
    button->Child("Button")->SetActive(!isChosen);
    button->Child("Tab")->SetActive(isChosen);
    button->FindNamed("Video")->SetActive(hasVideo && !isChosen);
    if (!isChosen) continue;
    const auto grid = Scenes::Find("ItemList/Window/Grid");
    const GridInfo look = GameMakeupData::GetGridInfo(category->Category);
    grid->Get<GridLayout>()->SetCellSize(look.cellSize);
    grid->Get<GridLayout>()->SetSpacing(look.spacing);
    grid->Get<GridLayout>()->SetPadding(look.padding);
    for (const auto& item : data.GetItemList(category->Category)) {
      const Ref<SceneObject> tile = PutBelow(grid, category->m_ItemTemplatesPath);
      const bool isHair = look.spacing.y > 30, isWorn = item->m_Index == worn;
      ShowSprite(tile->Child("Picture"), item->m_IconPaths.front(), isHair ? 164 : 148);
      const auto mark = GameMakeupData::GetSelectBGinfo(category->Category, item->m_Index);
      UiRect& place = *UiRect::Of(*tile->Child("Worn"));
      if (mark.init) place.SetExtraSize(Vector2(std::min(mark.size.x, 160.0f), mark.size.y) + 10.0f);
      tile->Child("Worn")->SetActive(isWorn);
      tile->FindNamed("Video")->SetActive(!hasVideo && item->m_Index % 3 == 1 && !isWorn);
    }
  }
  AlignRow(row);
}

struct SpaStep {
  const char *name, *icon;
};
constexpr SpaStep kSpaSteps[] = {{"Cleanser", "cleanser"},   {"Mask", "mask"},      {"Pimple", "pimple"},
                                 {"Nosestrip", "nosestrip"}, {"Steam", "steam"},    {"Pouch", "pouch"},
                                 {"Concealer", "concealer"}, {"Perfume", "perfume"}};

// All steps before the chosen one are done; "Done" is after the last.
inline void FillSpa(const std::string& chosen) {
  bool isDone = true;
  for (const SpaStep& step : kSpaSteps) {
    const Ref<SceneObject> button = PutBelow(Scenes::Find("Steps/Grid"), "spa_category");
    const bool isChosen = step.name == chosen;
    if (isChosen) isDone = false;
    button->Child("Button")->SetActive(!isChosen);
    button->Child("Chosen")->SetActive(isChosen);
    button->Child("Done")->SetActive(isDone);
    button->Child("Icon")->Get<Image>()->SetSprite(
        Resources::Load<Sprite>(std::string("spa_category/spa_") + step.icon + (isChosen ? "_xz" : "")));
  }
}

}  // namespace engine
