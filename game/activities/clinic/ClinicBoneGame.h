// The bone puzzle that the X-ray opens: the player drags each piece of a broken bone to its place. Solved, it
// closes by itself and the X-ray is done; closed before that, the X-ray can be used again.
#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Camera.h"
#include "game/activities/clinic/ClinicData.h"
#include "game/tutorial/RestGuide.h"
#include "scenes-ui/BackButtonView.h"

namespace Game {

class ClinicPieceDragItemView : public GameView,
                                public BeginDragHandler,
                                public DragHandler,
                                public EndDragHandler {
 public:
  Callback<> OnDragSuccess;

  // Where it lies while nobody holds it.
  void SetStartPos(Vector3 place);
  void ShowWay(KvGuideManager& guide) const {
    guide.PlayDrag(Host().Transform().Position(), targetTrans_->Position(), true);
  }

  void OnActivated() override;
  void OnDeactivated() override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void Members(MemberList& list) override;

 private:
  void GoBack();
  void Snap();

  Ref<Transform> targetTrans_;  // its slot, with a collider and a picture of the piece in place
  Ref<Transform> particleParent_;
  Vector3 initScale_{1}, startPos_{0};
  bool isCanDrag_ = true;
};

class ClinicBoneControl : public GameView {
 public:
  bool GameSuccess() const { return gameSuccess_; }
  // Lays out all pieces, each in the place of any of them.
  void InitItem();
  // Of the next piece.
  void ShowWay(KvGuideManager& guide) const;

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  bool UpdateSuccess() const;
  void OnPiecePlaced();

  std::vector<Ref<ClinicPieceDragItemView>> m_PieceDragItem_;
  bool gameSuccess_ = false;
};

// The way out, also by the back key.
class ClinicCloseBoneGameView : public BackButtonView,
                                public PointerDownHandler,
                                public PointerUpHandler,
                                public PointerClickHandler {
 public:
  Callback<> OnCloseButtonClick;

  void OnActivated() override;
  void OnDeactivated() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent&) override { OnCloseButtonClick(); }

 protected:
  bool OnBackButtonPress() override;
};

class BoneGamePopup : public GameView {
 public:
  void ShowPopup();
  void HidePopup();
  // The player sees the whole bone first.
  void DelayClose();

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void OnHidden();

  Inject<ClinicData> clinicData_{this};
  Inject<ClinicItemDragSignal> itemDragSignal_{this};
  Ref<SceneObject> mainPanel_;
  Ref<ClinicCloseBoneGameView> closeButton_;
  Ref<ClinicBoneControl> boneControl_;
  Ref<Transform> particleParent_;
  RestGuide restGuide_{4};
};

}  // namespace Game
