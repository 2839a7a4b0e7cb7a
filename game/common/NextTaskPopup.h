#pragma once

#include "engine/ui/Image.h"
#include "game/common/CommonGenericPopup.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

// Says that tasks are left before the battle, shows the next one, and leads there.
class NextTaskPopup : public CommonGenericPopup {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  Inject<GameGlobalData> globalData_{this};

  Ref<Image> disc_;  // of the task's activity
  MivoSceneID place_ = MivoSceneID::None;
};

}  // namespace Game
