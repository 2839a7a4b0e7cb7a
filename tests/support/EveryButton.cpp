#include "tests/support/EveryButton.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <map>

#include "engine/core/Format.h"
#include "engine/ui/Control.h"
#include "engine/ui/Groups.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiElement.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

constexpr int kStep = 6;            // pixels between two taps
constexpr int kFinger = 3;          // nobody taps closer to an edge
constexpr int kSeen = 80;           // of 255
constexpr int kClear = 90;          // more of the ground shows through shadows and glows
constexpr float kMostDead = 0.03f;  // of what is seen: smoothed corners
constexpr int kFingertip = 87;      // 44 points on a phone, whose screen is 390 of them high

bool TakesClicks(const Component& component) {
  if (!component.TakesEvents()) return false;
  if (const auto* hooks = dynamic_cast<const PointerHooks*>(&component)) {
    return std::ranges::any_of(hooks->Hooks(),
                               [](const PointerHook& hook) { return hook.kind == PointerKind::Click; });
  }
  return dynamic_cast<const PointerClickHandler*>(&component);
}

bool TakesClicks(const SceneObject& object) {
  return std::ranges::any_of(object.Components(),
                             [](const auto& component) { return TakesClicks(*component); });
}

// Who would hear of a tap there.
Ref<SceneObject> Receiver(Vector2 point) {
  Ref<SceneObject> object = Pointers::Hit(point);
  while (object && !TakesClicks(*object)) object = object->Parent();
  return object;
}

bool Answers(const SceneObject& button, Vector2 point) {
  const Ref<SceneObject> receiver = Receiver(point);
  return receiver && receiver->IsBelow(button);
}

bool IsUsable(const SceneObject& object) {
  if (!FadeGroup::LetsUse(object)) return false;
  const auto* button = Part<Tamsel::MivoUINormalButton>(object);
  const auto* control = Part<Control>(object);
  return (!button || (button->handleClick && button->IsTouchEnabled())) && (!control || control->Usable());
}

template <class Take>
void EachBelow(SceneObject& object, const Take& take) {
  for (const auto& child : object.Children()) {
    if (child->Active() && take(*child)) EachBelow(*child, take);
  }
}

bool CoversScreen(const SceneObject& object) {
  const UiRect* rect = UiRect::Of(object);
  const Ref<Canvas> canvas = Canvas::Above(object);
  if (!rect || !canvas) return false;
  const Vector2 size = canvas->Size();
  return rect->Width() >= size.x - 1 && rect->Height() >= size.y - 1;
}

std::vector<Ref<SceneObject>> AllButtons() {
  std::vector<Ref<SceneObject>> buttons;
  for (const Ref<Canvas>& canvas : Canvas::All()) {
    EachBelow(canvas->Host(), [&](SceneObject& object) {
      // What fills the screen darkens it, or lets a tap beside a popup close it.
      if (TakesClicks(object) && IsUsable(object) && !CoversScreen(object)) buttons.emplace_back(&object);
      return !Part<Canvas>(object);
    });
  }
  return buttons;
}

bool Differ(Colour32 one, Colour32 other, int most) {
  return std::max({std::abs(one.r - other.r), std::abs(one.g - other.g), std::abs(one.b - other.b)}) > most;
}

// Draws only the interface meanwhile, on a ground of one colour.
class Look {
 public:
  Look() {
    for (const Ref<Camera>& camera : Camera::All()) {
      cameras_.push_back({camera, camera->Layers(), camera->ClearColour(), camera->Clear()});
      const bool drawsInterface = std::ranges::any_of(
          Canvas::All(), [&](const Ref<Canvas>& canvas) { return canvas->Camera() == camera; });
      if (!drawsInterface) camera->SetLayers(0);
    }
    cameras_.front().camera->SetClear(CameraClear::Colour);
    onBlack_ = PictureOn({0, 0, 0, 1});
    onWhite_ = PictureOn({1, 1, 1, 1});
    all_ = PictureOn(kGround);
  }
  ~Look() {
    for (const Before& before : cameras_) {
      before.camera->SetLayers(before.layers);
      before.camera->SetClearColour(before.colour);
      before.camera->SetClear(before.clear);
    }
  }

  // Where the button is seen. Buttons that lie in it count for themselves.
  std::vector<Vector2> PointsOf(SceneObject& button) const {
    const std::vector<Colour32> without = PictureWithout(button);
    const auto width = static_cast<std::size_t>(Screen::Width());
    const auto isSeen = [&](int x, int y) {
      const std::size_t i = static_cast<std::size_t>(y) * width + static_cast<std::size_t>(x);
      return Differ(all_[i], without[i], kSeen) && !Differ(onBlack_[i], onWhite_[i], kClear);
    };
    std::vector<Vector2> points;
    for (int y = kFinger; y < Screen::Height() - kFinger; y += kStep) {
      for (int x = kFinger; x < Screen::Width() - kFinger; x += kStep) {
        if (isSeen(x - kFinger, y) && isSeen(x + kFinger, y) && isSeen(x, y - kFinger) &&
            isSeen(x, y + kFinger)) {
          points.emplace_back(x, y);
        }
      }
    }
    return points;
  }

 private:
  static constexpr Colour kGround{1, 0, 1, 1};  // no button has it

  struct Before {
    Ref<Camera> camera;
    std::uint32_t layers;
    Colour colour;
    CameraClear clear;
  };

  std::vector<Colour32> PictureOn(const Colour& ground) const {
    cameras_.front().camera->SetClearColour(ground);
    return Play::Picture()->Pixels();
  }

  std::vector<Colour32> PictureWithout(SceneObject& button) const {
    std::vector<std::pair<UiElement*, Colour>> hidden;
    const auto hide = [&](SceneObject& object) {
      for (const auto& component : object.Components()) {
        auto* element = dynamic_cast<UiElement*>(component.get());
        if (!element) continue;
        hidden.emplace_back(element, element->Colour());
        element->SetColour({0, 0, 0, 0});
      }
    };
    hide(button);
    EachBelow(button, [&](SceneObject& object) {
      if (TakesClicks(object)) return false;
      hide(object);
      return true;
    });
    const auto picture = PictureOn(kGround);
    for (const auto& [element, colour] : hidden) element->SetColour(colour);
    return picture;
  }

  std::vector<Before> cameras_;
  std::vector<Colour32> all_, onBlack_, onWhite_;
};

bool IsBelowPopup(Vector2 point) {
  const Ref<SceneObject> hit = Pointers::Hit(point);
  return hit && CoversScreen(*hit);
}

// A list shows only a part of the items at its ends.
bool IsCut(const SceneObject& button, Vector2 middle) {
  const auto clip = button.FindAbove<ClipArea>();
  if (!clip) return false;
  const UiRect& window = *UiRect::Of(clip->Host());
  const Vector2 half(kFingertip / 2);
  return std::ranges::any_of(std::array{middle - half, middle + half}, [&](Vector2 corner) {
    return !window.Area().Contains(window.FromScreen(corner, Canvas::Above(button)->Camera()));
  });
}

// ---- Lists

const UiRect& WindowOf(const ScrollView& list) {
  return list.Viewport() ? *list.Viewport() : *UiRect::Of(list.Host());
}

// Nothing lies over it.
bool IsTouched(const ScrollView& list) {
  const Ref<SceneObject> hit = Pointers::Hit(Play::PointOf(WindowOf(list).Host()));
  return hit && hit->IsBelow(list.Host());
}

// Long lists have only those items that are near.
Ref<SceneObject> LastItem(const ScrollView& list) {
  Ref<SceneObject> last;
  const auto place = [&](const SceneObject& item) {
    const Vector3 position = item.Transform().Position();
    return list.Vertical() ? -position.y : position.x;
  };
  for (const auto& item : list.Content()->Host().Children()) {
    if (item->Active() && (!last || place(*item) > place(*last))) last = item.get();
  }
  return last;
}

void Rest(int frames) {
  for (int i = 0; i < frames; ++i) FrameLoop::Step();
}

void DragToEnd(const ScrollView& list) {
  constexpr int kMostDrags = 60;
  constexpr float kReach = 0.35f;  // to each side of the middle
  const UiRect& window = WindowOf(list);
  const Vector2 middle = Play::PointOf(window.Host());
  const Vector2 way =
      list.Vertical() ? Vector2(0, window.Height() * kReach) : Vector2(-window.Width() * kReach, 0);
  for (int i = 0; i < kMostDrags; ++i) {
    const Vector3 before = list.Content()->Position();
    Play::Drag(middle - way, middle + way);
    Rest(60);
    if (glm::distance(before, list.Content()->Position()) < 0.01f) return;
  }
}

std::string FaultOf(const SceneObject& item, const ScrollView& list) {
  const Vector2 point = Play::PointOf(item);
  const UiRect& window = WindowOf(list);
  const Ref<SceneObject> hit = Pointers::Hit(point);
  const Ref<Canvas> canvas = Canvas::Above(item);
  if (!window.Area().Contains(window.FromScreen(point, canvas->Camera())) || !hit ||
      !hit->IsBelow(list.Host())) {
    return "is out of sight";
  }
  const Ref<SceneObject> receiver = Receiver(point);
  if (!receiver || !receiver->IsBelow(item)) return "";  // there is nothing to tap
  bool isTapped = false;
  const auto ear = receiver->Add<PointerHooks>();
  ear->Add(PointerKind::Click, [&](auto) { isTapped = true; });
  Play::Tap(point);
  DestroyNow(ear);
  return isTapped ? "" : "does not feel a tap";
}

}  // namespace

std::vector<std::string> EveryButton::DeadParts() {
  std::vector<std::string> faults;
  const Look look;
  for (const Ref<SceneObject>& button : AllButtons()) {
    const std::vector<Vector2> points = look.PointsOf(*button);
    if (std::ranges::any_of(points, IsBelowPopup)) continue;
    std::map<std::string, std::vector<Vector2>> missed;  // by who gets them
    for (const Vector2& point : points) {
      if (Answers(*button, point)) continue;
      const Ref<SceneObject> receiver = Receiver(point), hit = Pointers::Hit(point);
      missed[receiver ? receiver->Path() : hit ? hit->Path() + ", no button" : "nobody"].push_back(point);
    }
    for (const auto& [path, where] : missed) {
      const float share = static_cast<float>(where.size()) / static_cast<float>(points.size());
      if (share <= kMostDead) continue;
      const Vector2 middle = where[where.size() / 2];
      faults.push_back(Format("{0}: {1} % go to {2}, as at {3}, {4}", button->Path(),
                              static_cast<int>(100 * share + 0.5f), path, static_cast<int>(middle.x),
                              static_cast<int>(middle.y)));
    }
  }
  return faults;
}

std::vector<std::string> EveryButton::SmallParts() {
  std::vector<std::string> faults;
  for (const Ref<SceneObject>& button : AllButtons()) {
    const Vector2 middle = Play::PointOf(*button);
    if (!Answers(*button, middle) || IsBelowPopup(middle) || IsCut(*button, middle)) continue;
    const auto reach = [&](Vector2 step) {
      int count = 0;
      while (count < kFingertip && Answers(*button, middle + step * static_cast<float>(count + 1))) ++count;
      return count;
    };
    const int width = reach({-1, 0}) + 1 + reach({1, 0}), height = reach({0, -1}) + 1 + reach({0, 1});
    if (std::min(width, height) < kFingertip)
      faults.push_back(Format("{0}: {1} x {2}", button->Path(), width, height));
  }
  return faults;
}

std::vector<std::string> EveryButton::HiddenByNotch() {
  constexpr float kBeside = 30;  // its middle
  const Rect safe = Screen::SafeArea();
  std::vector<std::string> faults;
  for (const Ref<SceneObject>& button : AllButtons()) {
    const Vector2 middle = Play::PointOf(*button);
    // Lists may run on below it.
    if (!Answers(*button, middle) || button->FindAbove<ClipArea>()) continue;
    if (middle.x - kBeside < safe.x || middle.x + kBeside > safe.High().x)
      faults.push_back(Format("{0} at {1}", button->Path(), static_cast<int>(middle.x)));
  }
  return faults;
}

std::vector<std::string> EveryButton::LostItems() {
  std::vector<std::string> faults;
  for (const Ref<ScrollView>& list : Scenes::FindComponents<ScrollView>()) {
    if (!list->IsOn() || !list->Content() || !IsTouched(*list)) continue;
    DragToEnd(*list);
    const Ref<SceneObject> last = LastItem(*list);
    if (!last) continue;
    const std::string fault = FaultOf(*last, *list);
    if (!fault.empty()) faults.push_back(list->Host().Path() + ": " + last->Name() + " " + fault);
  }
  return faults;
}

}  // namespace engine
