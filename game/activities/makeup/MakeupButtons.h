// The buttons of the makeup scene: categories, their items, and one that wipes a category off.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "characters/MivoDressStateModel.h"
#include "characters/MivoMakeupData.h"
#include "characters/MivoMakeupSignals.h"
#include "game/activities/CategoryButton.h"
#include "game/activities/makeup/GameMakeupSceneModule.h"
#include "studio/objects/KvTool.h"
#include "studio/screens/TouchLock.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Game {

class MakeupCategoryButton : public CategoryButton {
 public:
  using Category = std::shared_ptr<MivoMakeupCategoryData>;

  static Ref<MakeupCategoryButton> Create(const Category& category, const Ref<Transform>& parent);

  const Category& CategoryData() const { return categoryData_; }

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  std::string CategoryName() const override { return EnumName(categoryData_->Category); }
  void OnChosen() override { makeupCategoryBtnClick_->Dispatch(this); }

 private:
  void InitInfo(const Category& category);
  void OnMakeupCategoryBtnClick(Ref<MakeupCategoryButton> button);

  Inject<MakeupCategoryClickSignal> makeupCategoryBtnClick_{this};

  Category categoryData_;
};

// A tap puts the item on. A finger that pulls it out of the list takes it to the face and paints there; one
// that moves along the list scrolls it.
class MakeupItemButton : public MivoUINormalButton,
                         public BeginDragHandler,
                         public DragHandler,
                         public EndDragHandler {
 public:
  using Item = std::shared_ptr<MivoMakeupItemData>;

  static Ref<MakeupItemButton> Create(const std::string& path, const Item& item,
                                      const Ref<Transform>& parent);
  // How the list places them. The few colours of skin share all its height.
  static GridInfo GridOf(MivoMakeupCategory category);

  const Item& MakeupItemData() const { return itemData_; }
  // Pictures of a part of the face show this skin.
  void SetSkin(const Colour& skin);
  void SetSelected() { Mark(true); }
  void SetUnselected() { Mark(false); }
  bool GetSelectState() const { return selected_ && selected_->Active(); }
  // It is on the face, by a tap or pulled out of the list.
  void UseBonus();

  // Not while it is dragged: the click that follows is none.
  bool IsTouchEnabled() const override { return drag_ == Drag::None && MivoUINormalButton::IsTouchEnabled(); }
  void OnClick() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnDeactivated() override;

  void Members(MemberList& list) override;

 private:
  enum class Drag { None, Scrolls, Paints };

  void InitInfo(const Item& item);
  void SetSprite();
  void InitLockStatus();
  void PlaceMark();
  // Pictures of a part of the face are plates of their own. All others lie on one.
  bool HasPlate() const;
  MivoLockableItemData GetButtonStateData() const;
  // Offers the video.
  bool ItemIsLocked();
  void OnWork();
  void Mark(bool isOn) {
    if (selected_) selected_->SetActive(isOn);
  }
  void ShowBrush();
  void Paint(const PointerEvent& event);
  void EndPaint();

  Inject<MakeupItemClickSignal> makeupItemClickSignal_{this};
  Inject<MakeupItemDragStartSignal> dragStartSignal_{this};
  Inject<MivoMakeupPaintSignal> paintSignal_{this};
  Inject<MivoMakeupPaintEndSignal> paintEndSignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoDressStateModel> dressStateModel_{this};
  Inject<IGameDB> gameDB_{this};

  Ref<Image> icon_, skin_;
  Ref<SceneObject> plate_, selected_;
  Ref<SceneObject> dragBrush_;  // shows beside the finger what it paints
  Ref<Image> dragSkin_, dragPicture_;
  Item itemData_;
  Ref<GameBounsButtonStateControl> lockStateControl_;
  Ref<MivoScrollControl> list_;
  Vector2 start_{0};  // where the finger landed
  Drag drag_ = Drag::None;
  std::optional<TouchLock> touchLock_;  // no other touch counts while it paints
};

class MakeupClearButton : public MivoUINormalButton {
 public:
  static Ref<MakeupClearButton> CreateClearButton(const Ref<Transform>& parent);
  static MakeupClearTag TagOf(MivoMakeupCategory category);

  void SetData(MivoMakeupCategory category);
  // Another effect than the category's own.
  void InitTag(MivoMakeupCategory category) { clearTag_ = TagOf(category); }
  void OnClick() override;

  void Members(MemberList& list) override;

 private:
  Inject<MakeupCleanItemSignal> cleanItemSignal_{this};
  Inject<MakeupCleanDressItemSignal> cleanDressItemSignal_{this};
  Inject<MakeupClearSignal> makeupClearSignal_{this};

  MakeupClearTag clearTag_ = MakeupClearTag::Mouth;
  MivoMakeupCategory curCategory_ = MivoMakeupCategory::None;
};

}  // namespace Game
