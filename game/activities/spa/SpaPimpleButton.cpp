#include "game/activities/spa/SpaPimpleButton.h"

#include <glm/geometric.hpp>

#include "engine/core/Members.h"
#include "studio/KvTool.h"
#include "studio/MivoAudio.h"

namespace Game {
namespace {

constexpr float kReach = 0.001f;  // squared
constexpr float kBrush = 32;

}  // namespace

void SpaPimpleButton::Members(MemberList& list) {
  SpaDragButton::Members(list);
  list("canvasMask", canvasMask_);
}

void SpaPimpleButton::OnStarted() {
  SpaDragButton::OnStarted();
  pattern_ = std::make_shared<MivoMakeupPattern>(canvasMask_, MivoMakeupPattern::FillMode::BrushArea);
  singleEffectParticle_ = Host().Parent()->Find<Particles>(Scope::All);
}

void SpaPimpleButton::OnButtonPress(bool press) {
  SpaDragButton::OnButtonPress(press);
  if (press) Prepare();
}

void SpaPimpleButton::Prepare() {
  MivoMakeupPaintKit& kit = *Character().MainPaintKit();
  kit.SetCurrentCanvasLayer(SpaCategoryExtensions::GetPaintLayer(category_));
  kit.CurrentPattern = pattern_;
  kit.CurrentBrush->SetSize(kBrush);
}

bool SpaPimpleButton::IsTreated(int index) const {
  return IsNeedle() ? Character().ContainsPimpleZhen(index) : Character().ContainsPimpleSwab(index);
}

void SpaPimpleButton::OnTaken() {
  Character().ShowPimpleGuide(category_);
}

void SpaPimpleButton::OnUsed() {
  const auto hit = FaceHit();
  if (!hit) return;
  const bool wasFinished = Character().IsPimpleFinished();
  Treat(hit->uv1);
  if (!wasFinished && Character().IsPimpleFinished()) Finish();
}

void SpaPimpleButton::Treat(Vector2 place) {
  const SpaData& data = SpaData::Instance();
  const SpaPoints& pimples = data.PimplePosition(IsGirl());
  int index = 0;
  const auto waits = [&](Vector2 pimple) {
    return !IsTreated(index) && glm::dot(pimple - place, pimple - place) < kReach;
  };
  while (index < static_cast<int>(pimples.size()) && !waits(pimples[static_cast<std::size_t>(index)]))
    ++index;
  if (index == static_cast<int>(pimples.size())) return;

  MivoAudio::PlaySound(IsNeedle() ? "sound_effect/spa_03_acne" : "sound_effect/spa_04_cottonswabs");
  MivoMakeupPaintKit& kit = *Character().MainPaintKit();
  kit.Paint(pimples[static_cast<std::size_t>(index)]);
  kit.PaintEnd();
  if (IsNeedle()) {
    Character().AddPimple(index);
    Character().spaAnimtion()->PlayList(std::make_shared<std::vector<KvAnimation>>(
        IsGirl() ? data.PaintZhenAnimationDatas() : data.PaintZhenAnimationDatas_boy()));
  } else {
    Character().AddPimpleSwab(index);
  }
  Character().ShowPimpleGuide(category_);
  if (singleEffectParticle_) {
    singleEffectParticle_->Host().Transform().SetPosition(icon_->Position());
    singleEffectParticle_->Play();
  }
  MivoAudio::PlaySound("sound_effect/button_click_03");
}

void SpaPimpleButton::OnLeft() {
  Character().HidePimpleGuide();
}

}  // namespace Game
