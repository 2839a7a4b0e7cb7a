// Plays clips forwards and backwards, and shows single moments of them. Without a name it is the player's
// default clip; without such a clip nothing happens.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Routine.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoAnimationExtensions {
 public:
  // None when there is no such clip.
  static Ref<ClipState> GetAnimState(ClipPlayer& player, std::string_view clipName = "") {
    return player.State(clipName);
  }

  // These give the clip's length in seconds. The second one goes on from where the clip stands, so that a
  // movement can turn round in its middle.
  static float Play(ClipPlayer& player, std::string_view clipName = "", bool forward = true);
  static float PlayWithBreakpoint(ClipPlayer& player, std::string_view clipName = "", bool forward = true);
  // To be run on a component.
  static Routine WaitForPlay(Ref<ClipPlayer> player, std::string clipName, bool forward,
                             Callback<> endAction);

  // Shows that moment: in seconds, or as a part of the whole.
  static void Sample(ClipPlayer& player, float time, std::string_view clipName = "", bool normalized = true);
  static void Sample(Animator& animator, float time, std::string_view stateName, bool normalized = true);

  static void AddClips(ClipPlayer& player, ClipPlayer& origin, const std::vector<std::string>& names);
};

}  // namespace Tamsel
