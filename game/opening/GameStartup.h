// The first scene of the program. It sees to it that the game may write to the phone's storage and that the
// file that comes beside it is there, and then opens the scene in which the game starts. The game itself does
// not run yet: this talks to the phone alone.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Game.h"

namespace Game {

class GameStartup : public Component {
 public:
  // "2KB": whole units of a thousand.
  static std::string HumanReadableFilesize(std::int64_t size);

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Routine Start();
  // Ends when the file is there: never, where the phone cannot fetch it.
  Routine DownLoadObb();
  // Older phones ask while the game runs. Goes on until the player has agreed, or left.
  Routine RequestPremission(std::string permission, std::string rationale, Callback<bool> endAction);
  Routine ShowAlert(std::string message, std::string first, std::string second, Callback<bool> endAction);
  // What the next page shows, while the player looks at this one.
  Routine Preload();

  Ref<Label> procressText_, severState_;
  Ref<Image> procressImage_;
  Ref<SceneObject> progressPanel_;
  std::vector<std::string> preload_;  // paths of assets
};

}  // namespace Game
