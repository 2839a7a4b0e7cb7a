// For developers: a country in the ranking's list of tests.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Game.h"
#include "scenes-ui/GameView.h"

namespace Game {

class DebugItem : public GameView {
 public:
  void SetData(const std::string& flagName, int score, const std::string& countryGroup);
  void Members(MemberList& list) override;

 private:
  Ref<Image> flag_;
  Ref<Label> score_, group_, code_;
};

}  // namespace Game
