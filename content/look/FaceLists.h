// Fills the list of the spa, as a player would see it.
#pragma once

#include <string>

#include "engine/assets/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"

namespace engine {

inline Ref<SceneObject> PutBelow(const Ref<SceneObject>& parent, const std::string& path) {
  const Ref<SceneObject> object = Instantiate(Resources::Load<Template>(path));
  object->SetParent(parent, Keep::Local);
  return object;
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
