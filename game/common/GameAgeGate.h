// Asks how old the player is, on a wheel of numbers that turns by a finger, by a tap on a number and by two
// arrows. The phone's game services and the publisher's side depend on the answer.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/UiRect.h"
#include "game/Game.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

class GameAgeGateManagerView : public MivoGenericPopupBase {
 public:
  // Of the number in the middle; -1 for "--".
  int CurAge() const { return ages_[middle_]; }

  // Turns the wheel upwards by so many units, at once or with a glide that ends on a number.
  void Drag(float distance);
  void GlideBy(float distance);
  // On from where it glides to, by so many numbers.
  void Step(int numbers) { GlideBy(way_ + static_cast<float>(numbers) * itemSizeY_); }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void Init() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;
  bool OnBackButtonPress() override;

 private:
  void InitAgeItems();
  void Turn(float distance);
  void SetItemScaleAndColor(Label& number, float y) const;
  void SetCurAge(std::size_t middle);
  void Answer(int age);

  Ref<UiRect> wheel_;
  float itemSizeY_ = 60;
  Ref<SceneObject> disableOkButton_;  // instead of the other one while "--" is in the middle
  Colour fromColor_{1, 1, 1, 1}, toColor_{1, 1, 1, 1};  // of the numbers around, and of the one in the middle

  std::vector<int> ages_;  // in their order from the top
  std::vector<Ref<Label>> numbers_;
  std::size_t middle_ = 0;
  float turn_ = 0;  // how far the first one stands above the middle
  float way_ = 0;   // that it still has to glide
};

// What the fingers and the mouse do to the wheel.
class GameAgeGateDragView : public Component,
                            public PointerClickHandler,
                            public BeginDragHandler,
                            public DragHandler,
                            public EndDragHandler,
                            public WheelHandler {
 public:
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent&) override { haveDraged_ = true; }
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnWheel(float notches) override;
  void Members(MemberList& list) override;

 private:
  // Above the wheel's middle.
  float HeightOf(Vector2 point) const;
  // How far the finger went up since the last frame.
  float WayOf(const PointerEvent& event) const {
    return HeightOf(event.position) - HeightOf(event.position - event.move);
  }

  Ref<GameAgeGateManagerView> manager_;
  bool enableClick_ = true;  // off beside the wheel, where there is no number to tap
  bool haveDraged_ = false;
  float turned_ = 0;  // parts of a notch that make no number yet
};

}  // namespace Game
