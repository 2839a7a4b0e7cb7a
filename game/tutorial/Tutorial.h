// The tutorial: stories that lead a new player from the intro to the first battles, and hands that point at
// things. Scenes start stories (FTUEStory.h), which point with a StoryHand, and show hands of their own to who
// rests (RestGuide.h). KvGuideManager::PointAt decides for all of them where a hand lies.
#pragma once

namespace Game {

// Makes the folder's components known to scenes and templates.
void RegisterTutorialTypes();

}  // namespace Game
