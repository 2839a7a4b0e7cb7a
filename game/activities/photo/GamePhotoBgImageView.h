// One of three panels that slide past each other behind the characters. Together they are an endless row of
// all places: one is in view, the others wait on its left and right, and the one that leaves on one side
// comes back on the other with the next place.
#pragma once

#include "game/activities/photo/PhotoPanel.h"

namespace Game {

class GamePhotoBgImageView : public PhotoPanel {
 public:
  // In the list of places, of the one that this panel shows.
  int SelfBgIndex() const { return selfBgIndex_; }
  // Where it rests: -1 on the left, 0 in view, 1 on the right.
  int Seat() const { return seat_; }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void InitBgImageEvent(PhotoBgType type, bool needOrder) override;

 private:
  void OnPosMoveEvent(Vector3 delta, bool isEnd);
  void MoveTo(float x);
  void ChangeImageBgByIndex(int index);
  void ShowPicture(std::shared_ptr<Texture> picture);

  Inject<PhotoStudioBgImageMoveSignal> moveSignal_{this};

  int selfBgIndex_ = 0;
  int seat_ = 0;
  float x_ = 0;  // where it is, in widths of the panel as well
  bool isOwnType_ = false;
  bool isGliding_ = false;
  bool hasTurned_ = false;  // in the present drag, which may end as a swipe
  RoutineHandle loading_;
};

}  // namespace Game
