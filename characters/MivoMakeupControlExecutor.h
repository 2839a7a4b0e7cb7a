// Puts makeup on one part of a face: with a finger, which is met by the face as it is posed at that moment,
// or all at once.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "characters/MakeupStrokes.h"
#include "characters/MivoMakeupData.h"
#include "characters/MivoMakeupPaintKit.h"
#include "engine/view/Rays.h"
#include "engine/view/Renderer.h"

namespace Tamsel {

class MivoMakeupControlExecutorBase {
 public:
  using Item = std::shared_ptr<MivoMakeupItemData>;

  explicit MivoMakeupControlExecutorBase(const Ref<SkinRenderer>& part) : part_(part) {}
  virtual ~MivoMakeupControlExecutorBase() = default;

  const Item& ItemData() const { return item_; }
  void OnCategoryItemChanged(const Item& item);

  // The whole part gets the item.
  virtual void PaintDirectly() = 0;
  // Whether a finger that begins there means to paint: it need not be exact.
  virtual bool Reaches(Vector2 /*screenPosition*/) const { return false; }
  // One point of a stroke, in pixels of the screen. False when it has left nothing on the face.
  bool OnPaint(Vector2 screenPosition);
  // Ends the stroke. False when nothing was painted since the last one.
  virtual bool OnPaintEnd();
  // Wipes off what the current category has put on.
  virtual void ClearPatting() = 0;

  // The item again, as it was put on before. It shows once the kit composes again.
  void PaintCoat(const MakeupCoat& coat);
  // Where the finger has left something since the last call.
  virtual MakeupStrokes TakeStrokes() { return {}; }

  // None where textures are exchanged.
  virtual MivoMakeupPaintKit* PaintKit() { return nullptr; }

 protected:
  // Before ItemData() changes.
  virtual void SwitchItem(const Item& /*oldItem*/, const Item& /*newItem*/) {}
  // False when it has left nothing there.
  virtual bool PaintAt(const RayHit& hit) = 0;

  // The point of this part of the face below the finger.
  std::optional<RayHit> Meet(Vector2 screenPosition) const;

 private:
  Ref<SkinRenderer> part_;
  Item item_;
  bool isPainted_ = false;
};

// Paints the item's picture with the category's brush, inside the category's mask.
class MivoMakeupControlPaint : public MivoMakeupControlExecutorBase {
 public:
  // An empty property is the part's main texture.
  MivoMakeupControlPaint(const Ref<SkinRenderer>& part, const std::string& property, bool useUV2);

  void PaintDirectly() override;
  bool Reaches(Vector2 screenPosition) const override;
  bool OnPaintEnd() override;
  void ClearPatting() override { kit_.ResetCurrentLayer(); }
  MakeupStrokes TakeStrokes() override { return std::exchange(strokes_, {}); }
  MivoMakeupPaintKit* PaintKit() override { return &kit_; }

 protected:
  void SwitchItem(const Item& oldItem, const Item& newItem) override;
  bool PaintAt(const RayHit& hit) override;

 private:
  Vector2 PointOf(const RayHit& hit) const { return SnapStroke(useUV2_ ? hit.uv2 : hit.uv1); }

  MivoMakeupPaintKit kit_;
  bool useUV2_;
  MakeupStrokes strokes_;
  std::optional<Vector2> last_;  // point of the stroke that goes on
  bool hasLeftPaint_ = false;    // there
};

// The same in another colour.
class MivoMakeupControlPaintBlendColor : public MivoMakeupControlPaint {
 public:
  using MivoMakeupControlPaint::MivoMakeupControlPaint;
  void SetBlendColor(Colour32 colour) { PaintKit()->SetBlendColor(colour); }
};

// Lenses and eyebrows: the item's texture takes the place of the part's own.
class MivoMakeupControlChange : public MivoMakeupControlExecutorBase {
 public:
  MivoMakeupControlChange(const Ref<SkinRenderer>& part, const std::string& property);

  void PaintDirectly() override;
  void ClearPatting() override { ResetTexture(); }
  // Puts the texture back that was there at first.
  void ResetTexture();

 protected:
  bool PaintAt(const RayHit& /*hit*/) override {
    PaintDirectly();
    return true;
  }

 private:
  std::shared_ptr<Material> material_;
  std::string property_;
  std::shared_ptr<Texture> own_;
};

}  // namespace Tamsel
