#include "game/common/SimpleSceneSwitcher.h"

#include <algorithm>
#include <string>

#include "engine/core/Members.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoStartModule.h"

namespace Game {

void SimpleSceneSwitcher::Members(MemberList& list) {
  Component::Members(list);
  list("dropdown", dropdown_);
  list("excluded", excluded_);
}

void SimpleSceneSwitcher::OnStarted() {
  if (!dropdown_) dropdown_ = Host().Find<DropDown>();
  if (!dropdown_ || !MivoMainController::Instance()) return;
  std::vector<std::string> names{"None"};
  for (const auto& scene : MivoMainController::Instance()->StartModule()->SceneConfigDataDic()) {
    if (std::ranges::count(excluded_, scene->sceneId) > 0) continue;
    scenes_.push_back(scene->sceneId);
    names.push_back(EnumName(scene->sceneId));
  }
  if (scenes_.empty()) return;
  dropdown_->SetOptions(names);
  dropdown_->Changed().Add(this, &SimpleSceneSwitcher::Enter);
}

void SimpleSceneSwitcher::Enter(int option) {
  if (option > 0) MivoMainController::EnterScene(scenes_.at(static_cast<std::size_t>(option) - 1));
}

}  // namespace Game
