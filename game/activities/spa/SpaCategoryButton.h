// A step in the strip at the screen's edge.
#pragma once

#include "engine/ui/Image.h"
#include "game/activities/spa/SpaCategory.h"
#include "studio/widgets/MivoScrollDragButton.h"

namespace Game {

class SpaCategoryButton : public MivoScrollDragButton {
 public:
  // None without its template.
  static Ref<SpaCategoryButton> Create(SpaCategory category, const Ref<Transform>& parent);

  Callback<Ref<SpaCategoryButton>> onCategoryClick;

  SpaCategory Category() const { return category_; }
  bool InSelected() const { return inSelected_; }
  void SetSelected() { Select(true); }
  void SetUnSelected() { Select(false); }
  // Ticks it off.
  void SetFinished();
  bool IsFinished() const { return isFinished_; }

  bool IsTouchEnabled() const override;
  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  void InitInfo(SpaCategory category);
  void Select(bool isSelected);

  Ref<SceneObject> selectBgImage_, unSelectBgImage_, finishedObj_;
  Ref<Image> icon_;
  SpaCategory category_ = SpaCategory::None;
  bool inSelected_ = false, isFinished_ = false;
};

}  // namespace Game
