// Mixer: the groups into which the game sorts its sounds.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

class MixerGroup : public Asset {
 public:
  explicit MixerGroup(std::string name = "") : name_(std::move(name)) {}
  const std::string& Name() const { return name_; }

 private:
  std::string name_;
};

class Mixer : public Asset {
 public:
  using GroupList = std::vector<std::shared_ptr<MixerGroup>>;

  explicit Mixer(GroupList groups = {}) : groups_(std::move(groups)) {}

  const GroupList& Groups() const { return groups_; }
  // Those whose name holds the text.
  GroupList Find(std::string_view text) const;

 private:
  GroupList groups_;
};

}  // namespace engine
