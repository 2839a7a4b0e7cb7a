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
  Types::AddAll<FTUEControl, FTUEModule, FingureGuideUI, GuideCircle, GuideManager, LiftedOut,
                MivoStoryDialogItemControl, MivoStoryDialogManager, SkipStoryButton>();
  Types::Add<KvGuideArea>("KvGuideArea");
  Types::Add<KvGuideCircle>("KvGuideCircle");
  Types::Add<KvGuideDrag>("KvGuideDrag");
  Types::Add<KvGuideManager>("KvGuideManager");
  Types::Add<RestHand>("RestHand");
  Types::Add<StoryHand>("StoryHand");
  TaskDialog::storyTalks = [] { return FTUEDoDialogEvent::m_isRunning; };
}

}  // namespace Game
