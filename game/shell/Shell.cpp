#include "game/shell/Shell.h"

#include "game/shell/CoverPage.h"
#include "game/shell/DollShadow.h"
#include "game/shell/DressedDoll.h"

void RegisterShellTypes() {
  Types::Add<CoverStage>("CoverStage");
  Types::Add<DollShadow>("DollShadow");
  Types::Add<DressedDoll>("DressedDoll");
  Types::Add<MusicSwitch>("MusicSwitch");
  Types::Add<PressFeedback>("PressFeedback");
  Types::Add<StartButtonShow>("StartButtonShow");
  Types::Add<Sway>("Sway");
}
