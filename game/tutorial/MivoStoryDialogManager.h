// Shows the talks of the stories over whatever scene there is. It lives for the whole run; the talks belong
// to the routine that runs ShowDialog. A scene that ends in the middle of one has to say so with
// MivoSignals::MivoCloseAllStoryDialog, as the tutorial's dialog event does.
#pragma once

#include <memory>

#include "engine/injection/Signal.h"
#include "engine/scene/SceneObject.h"
#include "game/Game.h"
#include "game/tutorial/MivoStoryDialogDB.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/MivoUIButtonSignals.h"

namespace Game {

class MivoStoryDialogItemControl;

class MivoStoryDialogManager : public GameView {
 public:
  using Dialog = std::shared_ptr<MivoStoryDialogDataModel>;
  // Before each line of a talk of two: its index, the record and the one who says it.
  using LineAction = Callback<int, Dialog, Ref<MivoStoryDialogItemControl>>;

  static const Ref<MivoStoryDialogManager>& Instance() { return instance_; }

  // The mask keeps touches from the scene. A talk that wants none leaves it as it is.
  void ShowMask(const MivoStoryDialogDataModel& dialog);
  void HideMask() { SetMaskActive(false, true); }
  void SetMaskActive(bool active, bool black);

  // Until the player has closed its last text and it has left. The mask is the caller's.
  Routine ShowDialog(Dialog dialog, Callback<> onClose = nullptr);
  // Two speakers take turns, line by line.
  Routine ShowChatDialog(Dialog first, Dialog second, LineAction onLine = nullptr);

  // A tap on the mask.
  void OnMaskClose() { maskClose_.Dispatch(); }
  // Takes every talk and the mask away at once.
  void CleanAllDialog();

  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  Ref<MivoStoryDialogItemControl> CreateItem(const MivoStoryDialogDataModel& dialog);
  void RemoveItem(const Ref<MivoStoryDialogItemControl>& item);
  const Ref<Transform>& GetTransformParent(EDialogPivot pivot) const;
  void OnButtonClick(Ref<MivoUINormalButton> button);

  static inline Ref<MivoStoryDialogManager> instance_;

  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};

  Ref<Transform> itemParent_, itemCenterParent_, itemLeftParent_, itemRightParent_;
  Ref<SceneObject> mask_;
  Signal<> maskClose_;
};

}  // namespace Game
