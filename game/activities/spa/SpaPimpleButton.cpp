#include "game/activities/spa/SpaPimpleButton.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Members.h"
#include "engine/ui/Image.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kPimpleReach = 0.0316f;
constexpr float kBrush = 32;
constexpr float kDoneOpacity = 0.4f;

}  // namespace

void SpaPimpleButton::Members(MemberList& list) {
  SpaDragButton::Members(list);
  list("canvasMask", canvasMask_);
}

void SpaPimpleButton::OnStarted() {
  SpaDragButton::OnStarted();
  pattern_ = std::make_shared<MivoMakeupPattern>(canvasMask_, MivoMakeupPattern::FillMode::BrushArea);
  singleEffectParticle_ = Host().Parent()->Find<Particles>(Scope::All);
  ShowWhetherDone();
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
  const auto touch = TouchFace();
  if (!touch || !IsWanted()) return;
  int index = 0;
  for (const Vector2& pimple : SpaData::Instance().PimplePosition(IsGirl())) {
    if (touch->Reaches(pimple, kPimpleReach) && !IsTreated(index)) Treat(index);
    ++index;
  }
  if (Character().IsPimpleFinished()) Finish();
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
  ShowWhetherDone();
}

bool SpaPimpleButton::IsWanted() const {
  const int count = static_cast<int>(SpaData::Instance().PimplePosition(IsGirl()).size());
  return !std::ranges::all_of(std::views::iota(0, count), [this](int i) { return IsTreated(i); });
}

void SpaPimpleButton::ShowWhetherDone() const {
  icon_->Host().Find<Image>()->SetColour(Colour(1, 1, 1, IsWanted() ? 1 : kDoneOpacity));
}

}  // namespace Game
