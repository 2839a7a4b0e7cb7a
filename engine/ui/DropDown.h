// A field that shows one of several texts and lets the player choose another from a list.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Control.h"

namespace engine {

// The first label below its object shows the chosen text. The open list lies over everything else of its
// canvas and closes with the next touch.
class DropDown final : public Control {
 public:
  const std::vector<std::string>& Options() const { return options_; }
  void SetOptions(std::vector<std::string> options);
  // Kept within the options; -1 while there are none.
  int Chosen() const;
  // Reports a change.
  void SetChosen(int index);
  Event<int>& Changed() { return changed_; }

  // The open list; none while it is closed.
  const Ref<SceneObject>& List() const { return list_; }
  void Close();

  void Members(MemberList& list) override;
  void OnActivated() override { ShowChosen(); }
  void OnDeactivated() override { Close(); }

 protected:
  void Use(const PointerEvent&) override;

 private:
  void ShowChosen();
  void AddRow(SceneObject& rows, int index, float height);

  std::vector<std::string> options_;
  int chosen_ = 0;
  Event<int> changed_;
  Ref<SceneObject> list_;
};

}  // namespace engine
