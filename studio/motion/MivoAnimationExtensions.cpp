/*
 * Starts clips in either direction and freezes them at a chosen moment. The two Play methods look
 * up the clip's state, choose a start time and leave the rest to PlayFrom, which sets time and
 * direction before it plays. WaitForPlay builds on Play and uses the length it returns as its
 * waiting time.
 */
#include "studio/motion/MivoAnimationExtensions.h"

#include <algorithm>
#include <cmath>

namespace Tamsel {
namespace {

float PlayFrom(ClipPlayer& player, ClipState& state, float time, bool forward) {
  state.SetTime(time);
  // Only the sign changes, so a clip set to speed 2 runs back at -2 and forward at 2 again.
  state.SetSpeed(std::abs(state.Speed()) * (forward ? 1.0f : -1.0f));
  player.Play(state.Name());
  return state.Length();
}

}  // namespace

float MivoAnimationExtensions::Play(ClipPlayer& player, std::string_view clipName, bool forward) {
  const Ref<ClipState> state = GetAnimState(player, clipName);
  // Backwards it has to start at the clip's end, since nothing lies before 0.
  return state ? PlayFrom(player, *state, forward ? 0 : state->Length(), forward) : 0;
}

float MivoAnimationExtensions::PlayWithBreakpoint(ClipPlayer& player, std::string_view clipName,
                                                  bool forward) {
  const Ref<ClipState> state = GetAnimState(player, clipName);
  // A time beyond the end is cut to the length: at 5 in a clip of 2 seconds it turns round from 2,
  // without first running through the surplus. The whole length is returned, even when less is
  // left to play.
  return state ? PlayFrom(player, *state, std::min(state->Time(), state->Length()), forward) : 0;
}

Routine MivoAnimationExtensions::WaitForPlay(Ref<ClipPlayer> player, std::string clipName, bool forward,
                                             Callback<> endAction) {
  const float length = Play(*player, clipName, forward);
  // A missing clip gives 0, so endAction follows at once. The wait is the plain clip length,
  // whatever speed the state has.
  if (length > 0) co_await Seconds(length);
  if (endAction) endAction();
}

void MivoAnimationExtensions::Sample(ClipPlayer& player, float time, std::string_view clipName,
                                     bool normalized) {
  const Ref<ClipState> state = GetAnimState(player, clipName);
  if (!state) return;
  // The state has to be playing to take part in the sampling; it is switched off afterwards so
  // that the clip does not run on from the moment shown.
  player.Play(clipName);
  normalized ? state->SetPart(time) : state->SetTime(time);
  player.Sample();
  state->SetEnabled(false);
}

void MivoAnimationExtensions::Sample(Animator& animator, float time, std::string_view stateName,
                                     bool normalized) {
  normalized ? animator.Play(stateName, time) : animator.PlayAt(stateName, time);
  // A step of zero applies the chosen pose now without moving time on.
  animator.Advance(0);
}

void MivoAnimationExtensions::AddClips(ClipPlayer& player, ClipPlayer& origin,
                                       const std::vector<std::string>& names) {
  for (const std::string& name : names) {
    // Names that origin does not know are passed over.
    if (const Ref<ClipState> state = origin.State(name)) player.Add(state->Clip(), name);
  }
}

}  // namespace Tamsel
