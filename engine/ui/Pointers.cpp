#include "engine/ui/Pointers.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiElement.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

// What one finger has begun.
struct Press {
  int finger;
  Vector2 start, position;
  Ref<SceneObject> pressed, clicked, dragged;  // the targets
  Vector2 clickedAt{0};                        // where the click target was then
  bool isDragging = false;
  bool isHasty = false;  // it lands once it drags; as a tap it does nothing
};

// Where a finger was lately. Children tap with both hands, or beside a thumb that holds the phone.
struct Place {
  Vector2 point;
  double lastTouch;
  bool rests = false;  // something else has come there since
};

constexpr double kNextFrame = std::numeric_limits<double>::infinity();  // nobody knows yet when it comes

struct {
  bool isEnabled = true;
  int dragThreshold = 10;
  std::vector<Press> presses;
  std::vector<Place> places;  // the latest at the end
  double pause = 0.4;         // without a finger for so long, a place is left
  double restEnd = 0;         // of all places
  double seenAt = 0;          // nobody can have seen what has come before that
  double lastClick = 0;
} pointers;

// The last frame may have taken long to show what has come.
bool IsLeft(const Place& place) {
  return Input::Since() >= place.lastTouch + pointers.pause;
}

// As far as two taps may lie apart that mean the same.
bool IsNear(const Place& place, Vector2 point) {
  return glm::distance(point, place.point) < static_cast<float>(2 * pointers.dragThreshold);
}

void Remember(Vector2 point) {
  auto& places = pointers.places;
  std::erase_if(places, IsLeft);
  auto place = std::ranges::find_if(places, [point](auto& known) { return IsNear(known, point); });
  if (place == places.end()) place = places.insert(place, {point, 0});
  place->lastTouch = Time::Real();
  std::rotate(place, place + 1, places.end());
}

void BeginRest(double pause, double longest) {
  pointers.pause = pause;
  pointers.restEnd = Time::Real() + longest;
  for (Place& place : pointers.places) place.rests = true;
}

// ---- What lies under a point

struct Sight {
  Ray ray;
  std::uint32_t layers;  // whose objects can be touched
};

bool Contains(const UiRect& rect, const Sight& sight) {
  const auto point = rect.Meet(sight.ray);
  return point && rect.Area().Contains(*point);
}

SceneObject* HitBelow(SceneObject& object, const Sight& sight) {
  const UiRect* rect = UiRect::Of(object);
  const auto* group = Part<FadeGroup>(object);
  if (group && group->Enabled() && !group->Touchable()) return nullptr;
  const auto* clip = rect ? Part<ClipArea>(object) : nullptr;
  if (clip && clip->Enabled() && !Contains(*rect, sight)) return nullptr;
  // What is drawn last lies on top.
  const auto& children = object.Children();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (!(*child)->Active() || Part<Canvas>(**child)) continue;
    if (SceneObject* hit = HitBelow(**child, sight)) return hit;
  }
  if (!rect || !(sight.layers & (1u << object.Layer()))) return nullptr;
  for (const auto& component : object.Components()) {
    const auto* element = dynamic_cast<UiElement*>(component.get());
    if (element && element->TakesEvents() && element->Touchable() && Contains(*rect, sight)) return &object;
  }
  return nullptr;
}

// ---- Who gets an event

bool Handles(Component& component, PointerKind kind) {
  if (const auto* hooks = dynamic_cast<PointerHooks*>(&component)) {
    return std::any_of(hooks->Hooks().begin(), hooks->Hooks().end(),
                       [kind](const PointerHook& hook) { return hook.kind == kind; });
  }
  switch (kind) {
    case PointerKind::Down:
      return dynamic_cast<PointerDownHandler*>(&component);
    case PointerKind::Up:
      return dynamic_cast<PointerUpHandler*>(&component);
    case PointerKind::Click:
      return dynamic_cast<PointerClickHandler*>(&component);
    case PointerKind::BeginDrag:
      return dynamic_cast<BeginDragHandler*>(&component);
    case PointerKind::Drag:
      return dynamic_cast<DragHandler*>(&component);
    case PointerKind::EndDrag:
      return dynamic_cast<EndDragHandler*>(&component);
  }
  return false;
}

void Call(Component& component, PointerKind kind, const PointerEvent& event) {
  if (auto* hooks = dynamic_cast<PointerHooks*>(&component)) {
    // A call may add hooks.
    const std::vector<PointerHook> all = hooks->Hooks();
    for (const PointerHook& hook : all) {
      if (hook.kind == kind) hook.calls.Raise(event);
    }
    return;
  }
  switch (kind) {
    case PointerKind::Down:
      return dynamic_cast<PointerDownHandler&>(component).OnPointerDown(event);
    case PointerKind::Up:
      return dynamic_cast<PointerUpHandler&>(component).OnPointerUp(event);
    case PointerKind::Click:
      return dynamic_cast<PointerClickHandler&>(component).OnPointerClick(event);
    case PointerKind::BeginDrag:
      return dynamic_cast<BeginDragHandler&>(component).OnBeginDrag(event);
    case PointerKind::Drag:
      return dynamic_cast<DragHandler&>(component).OnDrag(event);
    case PointerKind::EndDrag:
      return dynamic_cast<EndDragHandler&>(component).OnEndDrag(event);
  }
}

// The nearest object, from this one upwards, that handles one of the kinds.
Ref<SceneObject> FindTarget(const Ref<SceneObject>& hit, std::initializer_list<PointerKind> kinds) {
  for (SceneObject* object = hit.Get(); object; object = object->ParentObject()) {
    for (const auto& component : object->Components()) {
      if (!component->TakesEvents()) continue;
      for (const PointerKind kind : kinds) {
        if (Handles(*component, kind)) return object;
      }
    }
  }
  return nullptr;
}

void Send(const Ref<SceneObject>& target, PointerKind kind, const PointerEvent& event) {
  if (!target) return;
  // Handlers may add and destroy components.
  std::vector<Ref<Component>> receivers;
  for (const auto& component : target->Components()) {
    if (Handles(*component, kind)) receivers.emplace_back(component.get());
  }
  for (const Ref<Component>& receiver : receivers) {
    if (!receiver || !receiver->TakesEvents()) continue;
    Guard(receiver.Get(), [&] { Call(*receiver, kind, event); });
  }
}

// ---- One finger

// On the screen.
Vector2 PlaceOf(const SceneObject& object) {
  const Ref<Canvas> canvas = Canvas::Above(object);
  const Vector3 place = object.Transform().Position();
  return Vector2(canvas && canvas->Camera() ? canvas->Camera()->WorldToScreen(place) : place);
}

void Land(const Touch& touch) {
  Press press{touch.finger, touch.position, touch.position, {}, {}, {}};
  const PointerEvent event{touch.finger, touch.position, Vector2(0)};
  const Ref<SceneObject> hit = Pointers::Hit(touch.position);
  press.isHasty = Pointers::TapsOn(touch.position);
  press.pressed = FindTarget(hit, {PointerKind::Down});
  if (!press.isHasty) Send(press.pressed, PointerKind::Down, event);
  press.clicked = FindTarget(hit, {PointerKind::Click});
  if (press.clicked) press.clickedAt = PlaceOf(*press.clicked);
  press.dragged = FindTarget(hit, {PointerKind::BeginDrag, PointerKind::Drag, PointerKind::EndDrag});
  if (!press.pressed) press.pressed = press.clicked;
  // A finger holds the lists that glide under it. Whoever stops a fast one does not mean what comes to lie
  // there.
  for (SceneObject* above = hit.Get(); above; above = above->ParentObject()) {
    auto* list = Part<ScrollView>(*above);
    if (!list || !list->TakesEvents()) continue;
    constexpr float kSlow = 100;  // units a second, at which fingers hit what they mean
    if (glm::length(list->Velocity()) >= kSlow) press.clicked = nullptr;
    list->SetVelocity(Vector2(0));
  }
  pointers.presses.push_back(std::move(press));
}

// Too far for a tap.
bool HasTravelled(const Press& press) {
  return glm::distance(press.start, press.position) > static_cast<float>(pointers.dragThreshold);
}

void Travel(Press& press, const PointerEvent& event) {
  if (!press.dragged || event.move == Vector2(0)) return;
  if (!press.isDragging) {
    if (!HasTravelled(press)) return;
    press.isDragging = true;
    if (std::exchange(press.isHasty, false))
      Send(press.pressed, PointerKind::Down, {event.finger, press.start, Vector2(0)});
    // It begins at the threshold, however much further a slow frame sees the finger.
    const Vector2 way = glm::normalize(press.position - press.start);
    const Vector2 begin = press.start + way * static_cast<float>(pointers.dragThreshold);
    Send(press.dragged, PointerKind::BeginDrag, {event.finger, begin, event.move});
    if (press.pressed != press.dragged) {
      Send(press.pressed, PointerKind::Up, event);
      press.pressed = press.clicked = nullptr;
    }
  }
  Send(press.dragged, PointerKind::Drag, event);
}

// Small fingers roll. One that has not travelled means what it landed on, though it lifts beside that, or
// that has moved away below it, even off the screen.
bool Hits(const Press& press) {
  const bool isTap = !HasTravelled(press);
  const Ref<SceneObject> hit =
      Pointers::Hit(isTap ? press.start + PlaceOf(*press.clicked) - press.clickedAt : press.position);
  return hit ? FindTarget(hit, {PointerKind::Click}) == press.clicked : isTap;
}

void Lift(const Press& press, const PointerEvent& event, bool mayClick) {
  if (press.isHasty) return;
  // Looked up first: Up may show something on top.
  const bool isClick = mayClick && press.clicked && Hits(press);
  Send(press.pressed, PointerKind::Up, event);
  if (isClick) {
    pointers.lastClick = Time::Real();
    Send(press.clicked, PointerKind::Click, event);
  }
  if (press.isDragging) Send(press.dragged, PointerKind::EndDrag, event);
}

void TurnWheel(float notches) {
  for (SceneObject* above = Pointers::Hit(Input::PointerPosition()).Get(); above;
       above = above->ParentObject()) {
    for (const auto& component : above->Components()) {
      auto* handler = dynamic_cast<WheelHandler*>(component.get());
      if (!handler || !component->TakesEvents()) continue;
      Guard(component.get(), [&] { handler->OnWheel(notches); });
      return;
    }
  }
}

}  // namespace

void PointerHook::Members(MemberList& list) {
  list("kind", kind);
  list("calls", calls);
}

void PointerHooks::Members(MemberList& list) {
  Component::Members(list);
  list("hooks", hooks_);
}

void PointerHooks::Add(PointerKind kind, Callback<PointerEvent> function) {
  auto hook = std::find_if(hooks_.begin(), hooks_.end(), [kind](auto& known) { return known.kind == kind; });
  if (hook == hooks_.end()) hook = hooks_.insert(hook, {kind, {}});
  hook->calls.Add(std::move(function));
}

bool Pointers::Enabled() {
  return pointers.isEnabled;
}
void Pointers::SetEnabled(bool enabled) {
  pointers.isEnabled = enabled;
}
int Pointers::DragThreshold() {
  return pointers.dragThreshold;
}
void Pointers::SetDragThreshold(int pixels) {
  pointers.dragThreshold = std::max(pixels, 0);
}

Ref<SceneObject> Pointers::Hit(Vector2 point) {
  const std::vector<Ref<Canvas>> canvases = Canvas::All();
  for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
    const Ref<Camera>& camera = (*canvas)->Camera();
    // What a camera draws into a picture is not on the screen.
    if (camera && (!camera->IsOn() || camera->Target() || !camera->PixelArea().Contains(point))) continue;
    (*canvas)->Place();
    const Sight sight{SightLine(point, camera.Get()), camera ? camera->TouchLayers() : Camera::kAllLayers};
    if (SceneObject* hit = HitBelow((*canvas)->Host(), sight)) return hit;
  }
  return nullptr;
}

bool Pointers::IsOver(Vector2 point) {
  return TapsOn(point) || Hit(point);
}

bool Pointers::IsFingerOver(int finger) {
  const auto& touches = Input::Touches();
  return std::any_of(touches.begin(), touches.end(), [finger](const Touch& touch) {
    return touch.finger == finger && IsOver(touch.position);
  });
}

// In seconds. A finger that means one tap comes down again within 0.4, a slow one within 0.8.
void Pointers::LetFingerRest() {
  BeginRest(0.4, 3);
}
void Pointers::LetPlayerLook() {
  LetFingerRest();
  constexpr double kWait = 2;  // whoever taps about touches something sooner
  const bool hasWaited =
      pointers.places.empty() || Input::Since() >= pointers.places.back().lastTouch + kWait;
  const bool isAnswer = Input::Since() <= pointers.lastClick;  // it may start in the frame after the click
  if (!hasWaited && !isAnswer) pointers.seenAt = kNextFrame;
}
void Pointers::LetFingerStop() {
  BeginRest(0.8, std::numeric_limits<double>::infinity());
}

bool Pointers::TapsOn(Vector2 point) {
  if (Input::Since() < pointers.seenAt) return true;
  return Input::Since() < pointers.restEnd && std::ranges::any_of(pointers.places, [&](const Place& place) {
           return place.rests && !IsLeft(place) && IsNear(place, point);
         });
}

void Pointers::Update() {
  // The frame that brings something shows it at its end, which may take long.
  if (pointers.seenAt == kNextFrame) pointers.seenAt = Time::Real() + pointers.pause;
  const std::vector<Touch> touches = Input::Touches();
  for (const Touch& touch : touches) Remember(touch.position);
  // Fingers that were taken away, and all while the system is off.
  const std::vector<Press> before = std::exchange(pointers.presses, {});
  std::vector<Press> lost;
  for (const Press& press : before) {
    const bool isThere = std::any_of(touches.begin(), touches.end(), [&](const Touch& touch) {
      return touch.finger == press.finger && touch.phase != TouchPhase::Began;
    });
    (pointers.isEnabled && isThere ? pointers.presses : lost).push_back(press);
  }
  for (const Press& press : lost) Lift(press, {press.finger, press.position, Vector2(0)}, false);

  for (const Touch& touch : touches) {
    if (!pointers.isEnabled) return;
    if (touch.phase == TouchPhase::Began) {
      Land(touch);
      continue;
    }
    const auto place = std::find_if(pointers.presses.begin(), pointers.presses.end(),
                                    [&](const Press& press) { return press.finger == touch.finger; });
    // It landed while the system was off.
    if (place == pointers.presses.end()) continue;
    const PointerEvent event{touch.finger, touch.position, touch.position - place->position};
    place->position = touch.position;
    // A quick finger lifts in the frame in which it arrives, and what it drags arrives with it. On a slow
    // phone its whole way may lie in that frame.
    Travel(*place, event);
    if (touch.phase != TouchPhase::Ended) continue;
    const Press press = *place;
    pointers.presses.erase(place);
    Lift(press, event, pointers.isEnabled);
  }
  if (Input::Wheel() != 0 && pointers.isEnabled && pointers.presses.empty()) TurnWheel(Input::Wheel());
}

}  // namespace engine
