#include "game/contest/GameFollowName.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "foundation/TransformExtensions.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void GameFollowName::Members(MemberList& list) {
  Component::Members(list);
  list("targetFollowName", targetFollowName_);
  list("offsetPos", offsetPos_);
  list("isFollowPlayer", isFollowPlayer_);
}

void GameFollowName::InitFollowParent(const Ref<Transform>& character, const std::string& name) {
  constexpr float kRoomBesideText = 56;
  if (const Ref<Label> text = name.empty() ? nullptr : Host().Find<Label>(Scope::All)) {
    text->SetText(name);
    UiRect::Of(Host())->SetWidth(text->PreferredWidth() + kRoomBesideText);
  }
  followParent_ = FindNode(character, targetFollowName_, true);
  isFollowPlayer_ = followParent_ != nullptr;
}

void GameFollowName::OnLateFrame() {
  if (isFollowPlayer_) UpdatePos();
}

// The whole label stays on the screen as long as its place does; then it goes.
void GameFollowName::UpdatePos() {
  if (!followParent_) return;
  const Vector3 point = followParent_->Position() + offsetPos_;
  UiRect& label = *UiRect::Of(Host());
  label.SetPosition(KvTool::GetSceneToUIWorldPos(point));
  const Rect area = label.Area(), room = UiRect::Of(*Host().Parent())->Area();
  const Vector3 place = label.LocalPosition();
  const bool isVisible = KvTool::GetSceneToScreenPos(point).z > 0 && room.Contains(Vector2(place));
  label.SetLocalScale(Vector3(isVisible ? 1 : 0));
  label.SetLocalPosition(
      Vector3(glm::clamp(Vector2(place), room.Low() - area.Low(), room.High() - area.High()), 0));
}

// ---- WinnerFollowName

void WinnerFollowName::OnCreated() {
  Host().SetActive(false);
}

void WinnerFollowName::InitFollowParent(const Ref<Transform>& character) {
  Host().SetActive(true);
  GameFollowName::InitFollowParent(character, "");
  ShowWinner();
}

Routine WinnerFollowName::Drop() {
  constexpr float kHeight = 0.5f, kTime = 0.4f;
  UpdatePos();
  const Vector3 place = OffsetPos();
  SetOffsetPos(place + Vector3(0, kHeight, 0));
  co_await EndOfFrame();
  Tween::Value(Host(), place.y + kHeight, place.y, kTime, [this, place](float y) {
    SetOffsetPos({place.x, y, place.z});
  });
}

// ---- FollowNameControl

void FollowNameControl::Members(MemberList& list) {
  Component::Members(list);
  list("nameParent", nameParent_);
}

void FollowNameControl::OnCreated() {
  if (instance_) return Destroy(Host());
  instance_ = this;
}

Ref<GameFollowName> FollowNameControl::CreateGameFollowName() const {
  return MivoLoad::InstantiateOrCreate<GameFollowName>("FollowName", nameParent_);
}

}  // namespace Game
