#include "game/contest/GameFollowName.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "foundation/TransformExtensions.h"
#include "studio/KvTool.h"
#include "studio/MivoLoad.h"

namespace Game {

void GameFollowName::Members(MemberList& list) {
  Component::Members(list);
  list("targetFollowName", m_TargetFollowName);
  list("offsetPos", m_OffsetPos);
  list("isFollowPlayer", m_IsFollowPlayer);
}

void GameFollowName::InitFollowParent(const Ref<Transform>& character, const std::string& name) {
  if (const Ref<Label> text = name.empty() ? nullptr : Host().Find<Label>(Scope::All)) text->SetText(name);
  m_FollowParent = FindNode(character, m_TargetFollowName, true);
  m_IsFollowPlayer = m_FollowParent != nullptr;
}

void GameFollowName::OnLateFrame() {
  if (m_IsFollowPlayer) UpdatePos();
}

void GameFollowName::UpdatePos() {
  if (!m_FollowParent) return;
  Host().Transform().SetPosition(KvTool::GetSceneToUIWorldPos(m_FollowParent->Position() + m_OffsetPos));
}

// ---- WinnerFollowName

void WinnerFollowName::OnCreated() {
  Host().SetActive(false);
}

void WinnerFollowName::InitFollowParent(const Ref<Transform>& character) {
  Host().SetActive(true);
  GameFollowName::InitFollowParent(character, "");
  Run(Drop());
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
  list("nameParent", _nameParent);
}

void FollowNameControl::OnCreated() {
  if (instance_) return Destroy(Host());
  instance_ = this;
}

Ref<GameFollowName> FollowNameControl::CreateGameFollowName() const {
  return MivoLoad::InstantiateOrCreate<GameFollowName>("FollowName", _nameParent);
}

}  // namespace Game
