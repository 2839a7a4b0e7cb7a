#include "game/tutorial/Tutorial.h"

#include "engine/core/Types.h"
#include "game/common/CommonWidgets.h"
#include "game/tutorial/FTUEControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/GuideManager.h"
#include "game/tutorial/LiftedOut.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "game/tutorial/MivoStoryDialogManager.h"
#include "game/tutorial/RestGuide.h"
#include "game/tutorial/StoryHand.h"

namespace Game {

void RegisterTutorialTypes() {
  Types::Add<KvGuideArea>("KvGuideArea");
  Types::Add<KvGuideCircle>("KvGuideCircle");
  Types::Add<KvGuideDrag>("KvGuideDrag");
  Types::Add<KvGuideManager>("KvGuideManager");
  Types::Add<FTUEControl>("Game.FTUEControl");
  Types::Add<FTUEModule>("Game.FTUEModule");
  Types::Add<FingureGuideUI>("Game.FingureGuideUI");
  Types::Add<GuideCircle>("Game.GuideCircle");
  Types::Add<GuideManager>("Game.GuideManager");
  Types::Add<LiftedOut>("Game.LiftedOut");
  Types::Add<RestHand>("RestHand");
  Types::Add<StoryHand>("StoryHand");
  Types::Add<MivoStoryDialogItemControl>("Game.MivoStoryDialogItemControl");
  Types::Add<MivoStoryDialogManager>("Game.MivoStoryDialogManager");
  Types::Add<SkipStoryButton>("Game.SkipStoryButton");
  TaskDialog::storyTalks = [] { return FTUEDoDialogEvent::m_isRunning; };
}

}  // namespace Game
