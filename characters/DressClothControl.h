// Keeps a waving cloth off its dancer's body, and lets it begin anew from where the dancer stands, so that it
// does not fly there from its last place: when the dress appears, and when the game has put its dancers
// elsewhere.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "engine/view/Cloth.h"
#include "scenes-ui/GameView.h"
#include "studio/Studio.h"

namespace Tamsel {

// Characters have been put in a new place.
struct DressClothStateSignal : Signal<> {};

class DressClothControl : public GameView {
 public:
  void ResetDressCloth();
  // The same over a frame: it hangs still until the end of this one.
  Routine ResetCloth();

  void OnStarted() override;
  void OnActivated() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  const Ref<Cloth>& DressCloth();

  Inject<DressClothStateSignal> dressClothStateSignal_{this};
  Ref<Cloth> dressCloth_;
  std::string modelName_;  // of the dress, in the table of colliders
};

}  // namespace Tamsel
