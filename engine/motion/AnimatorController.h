// AnimatorController: which states an animator can play, and the clip behind each. A state and its clip share
// one name.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/core/Asset.h"
#include "engine/core/OrderedMap.h"
#include "engine/motion/Clip.h"

namespace engine {

class AnimatorController : public Asset {
 public:
  struct State {
    std::string name;
    std::shared_ptr<engine::Clip> first, replacement;
    // An operation that is called on the animator's object when the clip has ended; may be empty.
    std::string atEnd;

    const std::shared_ptr<engine::Clip>& Clip() const { return replacement ? replacement : first; }
  };

  // None, after an error line, when the file is no JSON.
  static std::shared_ptr<AnimatorController> Read(const AssetFile& file);

  // Whether clips may be replaced.
  bool Replaceable() const { return isReplaceable_; }
  // All clips that it plays now.
  std::vector<std::shared_ptr<Clip>> Clips() const;
  // Each state's first clip and its replacement, or none, in the file's order; empty when nothing can be
  // replaced.
  std::vector<std::pair<std::shared_ptr<Clip>, std::shared_ptr<Clip>>> Pairs() const;
  // Plays another clip in the state of that name; none brings the first one back. Animators that are in this
  // state go on with it.
  void Replace(std::string_view name, std::shared_ptr<Clip> clip);

  // For replacing clips without changing them for others.
  std::shared_ptr<AnimatorController> Copy() const;

  const std::vector<State>& States() const { return states_; }
  // -1 when there is none.
  int Find(std::string_view state) const;
  int Start() const { return start_; }
  // The state of a trigger; -1 when there is none.
  int Trigger(std::string_view name) const;

 private:
  std::vector<State> states_;
  TextMap<std::string> triggers_;
  int start_ = -1;
  bool isReplaceable_ = false;
};

}  // namespace engine
