#include "characters/MivoMakeupControlExecutor.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/view/Camera.h"
#include "studio/modules/MivoRoot.h"

namespace Tamsel {
namespace {

constexpr float kNearby = 3;  // brushes: who aims at a cheek and just misses it does not turn the head

std::shared_ptr<Texture> Load(const std::string& path) {
  return path.empty() ? nullptr : Resources::Load<Texture>(path);
}

// A stroke is stamp over stamp. Only a thin brush fills its middle and leaves its edges soft.
std::shared_ptr<Texture> Thin(const std::shared_ptr<Texture>& brush) {
  if (!brush) return nullptr;
  constexpr float kThickest = 0.6f;
  const Vector2 size(brush->Width(), brush->Height());
  std::vector<Colour32> pixels = brush->Pixels();
  for (std::size_t i = 0; i < pixels.size(); ++i) {
    const auto width = static_cast<std::size_t>(brush->Width());
    const Vector2 place = (Vector2(i % width, i / width) + 0.5f) / size * 2.0f - 1.0f;
    const float inside = std::max(1 - glm::dot(place, place), 0.0f);
    pixels[i].a = static_cast<std::uint8_t>(static_cast<float>(pixels[i].a) * kThickest * inside);
  }
  const auto thin = std::make_shared<Texture>(brush->Width(), brush->Height());
  thin->SetPixels(pixels);
  return thin;
}

}  // namespace

// ---- MivoMakeupControlExecutorBase

void MivoMakeupControlExecutorBase::OnCategoryItemChanged(const Item& item) {
  if (item == item_) return;
  SwitchItem(item_, item);
  item_ = item;
}

// Faces breathe and look about, so the shape is taken anew for each touch.
std::optional<RayHit> MivoMakeupControlExecutorBase::Meet(Vector2 screenPosition) const {
  const Ref<Camera> camera = Camera::Main();
  if (!part_ || !camera) return std::nullopt;
  const Ref<ColliderMesh> shape = part_->Host().Add<ColliderMesh>();
  shape->SetMesh(part_->Bake());
  const auto hit = shape->Hit(camera->ScreenToRay(screenPosition), camera->Far());
  DestroyNow(shape);
  return hit;
}

bool MivoMakeupControlExecutorBase::OnPaint(Vector2 screenPosition) {
  const auto hit = Meet(screenPosition);
  if (!hit || !PaintAt(*hit)) return false;
  isPainted_ = true;
  return true;
}

void MivoMakeupControlExecutorBase::PaintCoat(const MakeupCoat& coat) {
  MivoMakeupPaintKit* kit = PaintKit();
  if (!kit || coat.strokes.empty()) return PaintDirectly();
  const auto paint = [kit](const auto&... pixel) { return kit->PaintPixel(pixel...); };
  for (const auto& stroke : coat.strokes) {
    for (const Vector2& point : stroke) kit->PaintProcess(point, paint, nullptr, nullptr);
    kit->PaintEnd();
  }
}

bool MivoMakeupControlExecutorBase::OnPaintEnd() {
  return std::exchange(isPainted_, false);
}

// ---- MivoMakeupControlPaint

MivoMakeupControlPaint::MivoMakeupControlPaint(const Ref<SkinRenderer>& part, const std::string& property,
                                               bool useUV2)
    : MivoMakeupControlExecutorBase(part), kit_(part->OwnMaterial(), property), useUV2_(useUV2) {}

void MivoMakeupControlPaint::SwitchItem(const Item& oldItem, const Item& newItem) {
  const auto category =
      newItem ? MivoRoot::GetInstance<IMivoMakeupData>()->GetCategoryData(newItem->Category) : nullptr;
  if (!category || !category->PaintData) return;
  if (!oldItem || oldItem->Category != newItem->Category) {
    const MivoMakeupCategoryPaintData& paint = *category->PaintData;
    kit_.CurrentBrush = std::make_shared<MivoMakeupBrush>(Thin(Load(paint.paintBrushPath)), paint.BrushSize);
    kit_.CurrentPaintMask = std::make_shared<MivoMakeupMask>(Load(paint.paintMaskPath));
    kit_.SetCurrentCanvasLayer(paint.paintLayerId);
  }
  if (!oldItem || oldItem->m_TexturePath != newItem->m_TexturePath) {
    kit_.CurrentPattern = std::make_shared<MivoMakeupPattern>(Load(newItem->m_TexturePath),
                                                              MivoMakeupPattern::FillMode::CanvasArea);
  }
}

// One stamp from the corner, which reaches over every face texture. The finger's own brush is soft: so large,
// it would leave one cheek paler than the other.
void MivoMakeupControlPaint::PaintDirectly() {
  if (!kit_.CurrentBrush) return;
  const auto whole = std::make_shared<MivoMakeupBrush>(nullptr, Vector2(2048));
  const auto finger = std::exchange(kit_.CurrentBrush, whole);
  kit_.Paint(Vector2(0));
  kit_.PaintEnd();
  kit_.CurrentBrush = finger;
}

bool MivoMakeupControlPaint::Reaches(Vector2 screenPosition) const {
  const auto hit = Meet(screenPosition);
  return hit && kit_.Covers(PointOf(*hit), kNearby);
}

// A finger that rests or creeps leaves no more than one that moves on, or soft edges would fill up. Rubbing
// where nothing more sticks is not worth a record: a stroke that leaves such a place begins anew, from the
// last point there.
bool MivoMakeupControlPaint::PaintAt(const RayHit& hit) {
  const Vector2 point = PointOf(hit);
  if (!kit_.CanPaint()) return false;
  const float way =
      last_ ? glm::distance(point, *last_) * static_cast<float>(kit_.TargetTexture()->Width()) : 0;
  if (last_ && way < kit_.CurrentBrush->Extents().x / 2) return hasLeftPaint_;
  const bool leavesPaint = kit_.Paint(point);
  if (leavesPaint) {
    if (!last_ || !hasLeftPaint_) strokes_.emplace_back();
    if (last_ && !hasLeftPaint_) strokes_.back().push_back(*last_);
    strokes_.back().push_back(point);
  }
  last_ = point;
  hasLeftPaint_ = leavesPaint;
  return leavesPaint;
}

bool MivoMakeupControlPaint::OnPaintEnd() {
  kit_.PaintEnd();
  last_.reset();
  return MivoMakeupControlExecutorBase::OnPaintEnd();
}

// ---- MivoMakeupControlChange

MivoMakeupControlChange::MivoMakeupControlChange(const Ref<SkinRenderer>& part, const std::string& property)
    : MivoMakeupControlExecutorBase(part),
      material_(part->OwnMaterial()),
      property_(property.empty() ? "_MainTex" : property),
      own_(material_ ? material_->Texture(property_) : nullptr) {}

// Before an item is chosen a touch leaves the eyes as they are.
void MivoMakeupControlChange::PaintDirectly() {
  const auto texture = ItemData() ? Load(ItemData()->m_TexturePath) : nullptr;
  if (texture && material_) material_->SetTexture(property_, texture);
}

void MivoMakeupControlChange::ResetTexture() {
  if (material_) material_->SetTexture(property_, own_);
}

}  // namespace Tamsel
