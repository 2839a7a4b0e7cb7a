/*
 * Passes the signals of painting on to one executor for each paint layer. Init builds the
 * executors from the renderers of a body, SetCategoryData chooses the one in use, and SetItemData
 * hands it the item. The category has to be set before the item, because setting it drops the
 * item.
 */
#include "characters/MivoMakeupControl.h"

#include "characters/MivoRoleBody.h"

namespace Tamsel {
namespace {

using L = MivoMakeupPaintLayer;

MivoRoleRendererID PartOf(L layer) {
  switch (layer) {
    case L::EyeLash:
      return MivoRoleRendererID::Eyelash;
    case L::EyeBrow:
      return MivoRoleRendererID::EyeBrow;
    case L::Eye:
      return MivoRoleRendererID::EyeBall;
    default:
      return MivoRoleRendererID::Head;
  }
}

}  // namespace

void MivoMakeupControl::Init(const MivoRoleBody& roleBody) {
  for (const auto& category : makeupData_->GetCategoryList()) {
    // Categories can share a paint layer, and the first that yields an executor decides its kind.
    // Executors from an earlier Init stay as well, so another body needs Clear first.
    if (executors_.contains(category->PaintLayer)) continue;
    if (const Executor executor = CreateExecutor(*category, roleBody)) {
      executors_[category->PaintLayer] = executor;
    }
  }
  executor_ = nullptr;
}

void MivoMakeupControl::Clear() {
  executors_.clear();
  executor_ = nullptr;
}

MivoMakeupControl::Executor MivoMakeupControl::CreateExecutor(const MivoMakeupCategoryData& category,
                                                              const MivoRoleBody& roleBody) {
  const Ref<SkinRenderer> part = roleBody.GetRenderer(PartOf(category.PaintLayer));
  // Without paint data or the renderer there is no executor, and Init lets a later category of the
  // same layer try.
  if (!category.PaintData || !part) return nullptr;
  const std::string property = makeupData_->GetMaterialProperty(category.PaintLayer);
  if (category.PaintData->paintType == MivoMakeupPaintType::ChangeTexture) {
    return std::make_shared<MivoMakeupControlChange>(part, property);
  }
  const bool useUV2 = category.PaintLayer == L::Head_Layer2;
  const auto executor = category.PaintData->paintBlendColor
                            ? std::make_shared<MivoMakeupControlPaintBlendColor>(part, property, useUV2)
                            : std::make_shared<MivoMakeupControlPaint>(part, property, useUV2);
  // Lashes are nothing but their paint.
  if (category.PaintLayer == L::EyeLash) executor->PaintKit()->SetMixMode(KvPaintMode::NonMixOrigin);
  return executor;
}

void MivoMakeupControl::SetCategoryData(const std::shared_ptr<MivoMakeupCategoryData>& category) {
  category_ = category;
  // Otherwise OnPaint would go on reporting an item of the former category.
  item_ = nullptr;
  const auto found = category ? executors_.find(category->PaintLayer) : executors_.end();
  executor_ = found == executors_.end() ? nullptr : found->second;
  MivoMakeupPaintKit* kit = executor_ ? executor_->PaintKit() : nullptr;
  // Categories of one paint layer share the executor, so its kit must be told which canvas layer
  // the new one paints on.
  if (kit && category->PaintData) kit->SetCurrentCanvasLayer(category->PaintData->paintLayerId);
}

void MivoMakeupControl::SetItemData(const std::shared_ptr<MivoMakeupItemData>& item) {
  item_ = item;
  if (executor_) executor_->OnCategoryItemChanged(item);
}

// ---- Signals

void MivoMakeupControl::AddListeners() {
  GameView::AddListeners();
  // OnPaint and OnPaintEnd are overloaded, so the type of the pointer has to pick the version that
  // takes the signal's arguments.
  void (MivoMakeupControl::*onPaint)(Vector2, MivoMakeupCategory) = &MivoMakeupControl::OnPaint;
  void (MivoMakeupControl::*onPaintEnd)(MivoMakeupCategory) = &MivoMakeupControl::OnPaintEnd;
  Listen(makeupPaintSignal_, onPaint);
  Listen(makeupPaintEndSignal_, onPaintEnd);
  Listen(makeupClearSignal_, &MivoMakeupControl::OnClear);
}

void MivoMakeupControl::OnPaint(Vector2 screenPosition, MivoMakeupCategory /*category*/) {
  // The effect and the callback follow only when the other OnPaint returns true. An item of Cheek
  // with index 3 is then reported as "Cheek_3".
  if (!OnPaint(screenPosition)) return;
  PlayPaintEffect();
  if (OnPaintCallback && item_) {
    OnPaintCallback(EnumName(item_->Category) + "_" + std::to_string(item_->m_Index));
  }
}

void MivoMakeupControl::OnPaintEnd(MivoMakeupCategory /*category*/) {
  if (OnPaintEnd()) PlayPaintEndEffect();
}

void MivoMakeupControl::OnClear(MivoMakeupCategory category) {
  // Eyebrows and lenses are never painted: asked for while something else is chosen, they leave its paint.
  const bool isChanged = category == MivoMakeupCategory::Eyebrow || category == MivoMakeupCategory::Eyecolor;
  // Any other category clears whatever executor is chosen, even one of a different layer. The face
  // effect plays in either case.
  if (executor_ && !(isChanged && executor_->PaintKit())) executor_->ClearPatting();
  PlayFaceEffect();
}

}  // namespace Tamsel
