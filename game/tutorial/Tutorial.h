// The tutorial: stories that lead a new player from the intro to the first battles, and hands that point at
// things. Scenes start stories (FTUEStory.h) and show hands (KvGuideManager.h).
#pragma once

namespace Game {

// Makes the folder's components known to scenes and templates.
void RegisterTutorialTypes();

}  // namespace Game
