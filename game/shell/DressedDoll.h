// A doll that wears the clothes of a list. It stands beside an animator, on the object that carries the
// skeleton.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "game/shell/Shell.h"

class DressedDoll : public Component {
 public:
  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void Wear(const std::shared_ptr<Template>& item);

  std::vector<std::shared_ptr<Template>> items_;
};
