#include "game/common/Parade.h"

#include <algorithm>
#include <string>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kPieceTime = 0.35f;
constexpr float kSlowest = 0.07f, kWhole = 0.3f;  // between two pieces; nobody waits longer for the last one
constexpr std::size_t kNotes = 5;

}  // namespace

void Parade::Members(MemberList& list) {
  Component::Members(list);
  list("pieces", pieces_);
  list("delay", delay_);
}

void Parade::OnStarted() {
  if (pieces_.empty())
    for (const auto& child : Host().Children()) pieces_.emplace_back(child.get());
  Run(March());
}

Routine Parade::March() {
  co_await NextFrame();  // buttons have read their size by now
  std::vector<Vector3> sizes;
  std::erase_if(pieces_, [](const Ref<SceneObject>& piece) { return !piece; });
  for (const auto& piece : pieces_) {
    sizes.push_back(piece->Transform().LocalScale());
    piece->Transform().SetLocalScale(Vector3(0));
  }
  const float step = std::min(kSlowest, kWhole / static_cast<float>(pieces_.size()));
  co_await RealSeconds(delay_);
  for (std::size_t i = 0; i < pieces_.size(); ++i) {
    if (!pieces_[i]) continue;
    Tween::Scale(pieces_[i], sizes[i], kPieceTime).Ease(Ease::BackOut).RealTime();
    if (pieces_[i]->ActiveInHierarchy())
      MivoAudio::PlaySound("sound_effect/piece_" + std::to_string(std::min(i + 1, kNotes)));
    co_await RealSeconds(step);
  }
}

}  // namespace Game
