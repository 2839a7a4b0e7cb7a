// For developers: a list of all scenes, to jump to one.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/DropDown.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

class SimpleSceneSwitcher : public Component {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void Enter(int option);

  Ref<DropDown> dropdown_;  // none: the first one below
  std::vector<MivoSceneID> excluded_{MivoSceneID::CoverPage, MivoSceneID::Map};
  std::vector<MivoSceneID> scenes_;
};

}  // namespace Game
