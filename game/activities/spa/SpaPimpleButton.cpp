#include "game/activities/spa/SpaPimpleButton.h"

#include <glm/geometric.hpp>

#include "engine/core/Members.h"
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
  const int index = hit ? FindPimple(hit->uv1) : -1;
  if (index < 0) return;
  Treat(index);
  if (Character().IsPimpleFinished()) Finish();
}

int SpaPimpleButton::FindPimple(Vector2 touch) const {
  const SpaPoints& pimples = SpaData::Instance().PimplePosition(IsGirl());
  for (int i = 0; i < static_cast<int>(pimples.size()); ++i) {
    const Vector2 way = pimples[static_cast<std::size_t>(i)] - touch;
    if (!IsTreated(i) && glm::dot(way, way) < kReach) return i;
  }
  return -1;
}

void SpaPimpleButton::Treat(int index) {
  MivoAudio::PlaySound(IsNeedle() ? "sound_effect/spa_03_acne" : "sound_effect/spa_04_cottonswabs");
  const SpaData& data = SpaData::Instance();
  MivoMakeupPaintKit& kit = *Character().MainPaintKit();
  kit.Paint(data.PimplePosition(IsGirl())[static_cast<std::size_t>(index)]);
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
