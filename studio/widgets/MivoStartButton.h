#pragma once

#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

// Leads from the cover page to the map. It pops up and then breathes, so that a child finds the way without a
// word.
class MivoStartButton : public MivoUINormalButton {
 public:
  bool InShow = false;

  void Show();
  void Hide();

  void OnClick() override;
  virtual void PlayPingpong();
  virtual void StopPingpong();

  void Members(MemberList& list) override;

 private:
  void Breathe();
};

}  // namespace Tamsel
