#include "game/activities/makeup/MakeupButtons.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameMakeupData.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

using C = MivoMakeupCategory;

constexpr char kCategoryPath[] = "prefabs/Makeup_Category",
               kBoyCategoryPath[] = "prefabs/Makeup_Category_Boy";
constexpr char kBoyPainting[] = "Sprite/tattoo/boy_tattoo_{0:D3}",
               kBoySkin[] = "Sprite/skin/boy_skincolor_{0:D3}";
constexpr char kClearPath[] = "prefabs/makeup_item_clear";

// As wide or high as pictures are, at most.
constexpr float kPicture = 148, kPlatePicture = 130, kHairPicture = 156, kSkinPicture = 192;
constexpr Vector2 kPlate(152, 152), kHairPlate(168, 196);
constexpr float kSkinRow = 254;  // three of them fill the list
constexpr float kCardMargin = 12;
constexpr Vector3 kOnPlate(0, 4, 0), kHairState(0, -22, 0);
constexpr float kMarkRim = 10, kMarkWidth = 170;  // wider marks would be cut off at the list's edge
constexpr Vector3 kLipBonus(50, -35, 0);          // these tiles are flat
constexpr Vector2 kBrushOffset(70, 60);           // from the finger, which would hide it
constexpr float kBrushScale = 0.6f;
constexpr float kSkinEdge = 8;  // of the picture, which covers it

// The catalogue has the same pictures for both, but boys have paintings and a face of their own.
std::string PictureOf(const MivoMakeupItemData& item) {
  if (item.Category == C::Painting_Boy) return Format(kBoyPainting, item.m_Index + 1);
  if (item.Category == C::BoySkinColor) return Format(kBoySkin, item.m_Index + 1);
  return item.m_IconPaths.front();
}

bool IsHair(C category) {
  return category == C::Hair || category == C::Hair_Boy;
}
bool IsSkin(C category) {
  return category == C::GirlSkinColor || category == C::BoySkinColor;
}
Vector2 PlateOf(C category) {
  return IsHair(category) ? kHairPlate : kPlate;
}
// Pictures of faces need no plate below them.
bool IsFace(C category) {
  constexpr C kFaces[] = {C::Eyebrow, C::boy_eyebrow, C::Cheek,         C::Cheek_Boy,
                          C::Eyelash, C::Eyeshadow,   C::Lipgloss,      C::Lipstick,
                          C::Beards,  C::Moustache,   C::GirlSkinColor, C::BoySkinColor};
  return std::ranges::find(kFaces, category) != std::end(kFaces);
}
float LargestPicture(C category) {
  if (IsSkin(category)) return kSkinPicture;
  if (IsFace(category)) return kPicture;
  return IsHair(category) ? kHairPicture : kPlatePicture;
}

}  // namespace

// ---- MakeupCategoryButton

void MakeupCategoryButton::Members(MemberList& list) {
  CategoryButton::Members(list);
  list("categoryBG", chosenBackground_);
}

Ref<MakeupCategoryButton> MakeupCategoryButton::Create(const Category& category,
                                                       const Ref<Transform>& parent) {
  const bool isForGirls = GameMakeupData::IsGirlMakeupItem(category->Category);
  const auto button =
      MivoLoad::Instantiate<MakeupCategoryButton>(isForGirls ? kCategoryPath : kBoyCategoryPath, parent);
  if (button) button->InitInfo(category);
  return button;
}

void MakeupCategoryButton::AddListeners() {
  CategoryButton::AddListeners();
  Listen(makeupCategoryBtnClick_, &MakeupCategoryButton::OnMakeupCategoryBtnClick);
}

void MakeupCategoryButton::InitInfo(const Category& category) {
  categoryData_ = category;
  Host().SetName(std::string(EnumName(category->Category)));
  if (categoryIcon_) MivoSprite::SetSprite(*categoryIcon_, category->m_IconNormalPath);
  Select(false);
}

void MakeupCategoryButton::OnMakeupCategoryBtnClick(Ref<MakeupCategoryButton> button) {
  Select(button && button->CategoryData()->Category == categoryData_->Category);
}

// ---- MakeupItemButton

void MakeupItemButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("icon", icon_);
  list("plate", plate_);
  list("skin", skin_);
  list("selected", selected_);
  list("dragBrush", dragBrush_);
  list("dragSkin", dragSkin_);
  list("dragPicture", dragPicture_);
}

Ref<MakeupItemButton> MakeupItemButton::Create(const std::string& path, const Item& item,
                                               const Ref<Transform>& parent) {
  const auto button = MivoLoad::Instantiate<MakeupItemButton>(path, parent);
  if (button) button->InitInfo(item);
  return button;
}

GridInfo MakeupItemButton::GridOf(MivoMakeupCategory category) {
  GridInfo grid = GameMakeupData::GetGridInfo(category);
  if (IsSkin(category)) {
    grid.padding.top = grid.padding.bottom = kSkinRow / 2 - grid.cellSize.y / 2;
    grid.spacing.y = kSkinRow - grid.cellSize.y;
  }
  // Some cards are higher than their cells. The screen cuts off neither the first nor the last ones.
  const MakeupItemBGInfo card = GameMakeupData::GetSelectBGinfo(category, 0);
  const float beyond = (card.size.y - grid.cellSize.y) / 2 + kCardMargin;
  grid.padding.top = std::max(grid.padding.top, static_cast<int>(beyond + card.position.y));
  grid.padding.bottom = std::max(grid.padding.bottom, static_cast<int>(beyond - card.position.y));
  return grid;
}

void MakeupItemButton::InitInfo(const Item& item) {
  itemData_ = item;
  Host().SetName(GameMakeupData::IdOf(*item));
  list_ = Host().FindAbove<MivoScrollControl>();
  SetSprite();
  InitLockStatus();
  PlaceMark();
  // It is touched up to the next one, and no farther: lips lie close together.
  const GridInfo grid = GridOf(item->Category);
  if (MainImage()) UiRect::Of(MainImage()->Host())->SetExtraSize(grid.cellSize + grid.spacing);
}

void MakeupItemButton::SetSprite() {
  if (!icon_) return;
  icon_->SetSprite(nullptr);
  MivoSprite::SetSprite(*icon_, PictureOf(*itemData_), true);
  UiRect& rect = *UiRect::Of(icon_->Host());
  const float most = LargestPicture(itemData_->Category);
  const Vector2 size = rect.Size();
  rect.SetExtraSize(size * std::min(1.0f, most / std::max(size.x, size.y)));
}

void MakeupItemButton::SetSkin(const Colour& skin) {
  if (!skin_ || !icon_ || HasPlate() || IsSkin(itemData_->Category)) return;
  skin_->SetColour(skin_->Colour() * skin);
  UiRect::Of(skin_->Host())->SetExtraSize(UiRect::Of(icon_->Host())->Size() - 2 * kSkinEdge);
  skin_->Host().SetActive(true);
}

void MakeupItemButton::InitLockStatus() {
  lockStateControl_ = Host().Find<GameBounsButtonStateControl>(Scope::All);
  if (!lockStateControl_) return Log::Error("There is no MivoLockableStateControl !!! ");
  lockStateControl_->InitState(GetButtonStateData(), dressStateModel_);
  // What a video has opened is put on at once. It may be on already: makeup stays when it is locked again.
  // The video is not watched for nothing, though.
  lockStateControl_->OnReleased = [this] { GetSelectState() ? UseBonus() : OnWork(); };
  const bool isLip = itemData_->Category == C::Lipgloss || itemData_->Category == C::Lipstick;
  if (const auto& bonus = lockStateControl_->BounsObj(); bonus && isLip)
    bonus->Transform().SetLocalPosition(kLipBonus);
}

MivoLockableItemData MakeupItemButton::GetButtonStateData() const {
  const std::string id = GameMakeupData::IdOf(*itemData_);
  return {.itemId = id,
          .lockType = GameMakeupData::LockOf(itemData_->Category, itemData_->m_Index),
          .flurryKey = Format("{0}_{1}", EnumName(gameGlobalData_->CurSceneID()), id)};
}

bool MakeupItemButton::HasPlate() const {
  return plate_ && !IsFace(itemData_->Category);
}

// The frame goes round the plate, or the picture, whatever its size.
void MakeupItemButton::PlaceMark() {
  if (plate_) plate_->SetActive(HasPlate());
  if (HasPlate()) {
    const Vector2 size = PlateOf(itemData_->Category);
    for (const auto& part : {plate_, selected_}) {
      if (part) UiRect::Of(*part)->SetExtraSize(size);
    }
    if (icon_) icon_->Host().Transform().SetLocalPosition(kOnPlate);
    // What it costs stays at the plate's lower edge.
    if (IsHair(itemData_->Category) && lockStateControl_)
      lockStateControl_->Host().Transform().SetLocalPosition(kHairState);
    return;
  }
  if (!icon_ || !selected_) return;
  const MakeupItemBGInfo info = GameMakeupData::GetSelectBGinfo(itemData_->Category, itemData_->m_Index);
  Vector2 size = UiRect::Of(icon_->Host())->Size() + 2.2f * kMarkRim;
  if (info.init) size = glm::min(size, info.size + kMarkRim);
  size.x = std::min(size.x, kMarkWidth);
  UiRect::Of(*selected_)->SetExtraSize(size);
}

bool MakeupItemButton::ItemIsLocked() {
  return lockStateControl_ && lockStateControl_->Work();
}

void MakeupItemButton::OnClick() {
  MivoUINormalButton::OnClick();
  if (!ItemIsLocked()) OnWork();
}

// A finger may go on painting with what is locked again.
void MakeupItemButton::UseBonus() {
  if (lockStateControl_ && !lockStateControl_->IsLocked()) lockStateControl_->OnBounsWork();
}

// The makeup, what counts it and its bonus are one save.
void MakeupItemButton::OnWork() {
  gameDB_->Batch([this] {
    UseBonus();
    makeupItemClickSignal_->Dispatch(this);
    MivoAudio::PlaySound(MivoAudioID::Button_Click_03);
    GameCenterData::Instance()->SetMakeUpAchievements(GameMakeupData::IdOf(*itemData_));
  });
}

// ---- Pulling it out

void MakeupItemButton::OnPointerDown(const PointerEvent& event) {
  MivoUINormalButton::OnPointerDown(event);
  start_ = event.position;
}

void MakeupItemButton::OnBeginDrag(const PointerEvent& event) {
  if (!MivoUINormalButton::IsTouchEnabled()) return;
  OnButtonPress(false);
  const Vector2 way = event.position - start_;
  const bool isPulledOut = -way.x > std::abs(way.y) && GameMakeupData::IsPaintingType(itemData_->Category);
  if (isPulledOut && !ItemIsLocked()) {
    drag_ = Drag::Paints;
    touchLock_.emplace();
    dragStartSignal_->Dispatch(this);
    ShowBrush();
    Paint(event);
  } else {
    drag_ = Drag::Scrolls;
    if (list_) list_->OnDragStart(event);
  }
}

void MakeupItemButton::OnDrag(const PointerEvent& event) {
  if (drag_ == Drag::Paints) Paint(event);
  if (drag_ == Drag::Scrolls && list_) list_->OnDrag(event);
}

void MakeupItemButton::OnEndDrag(const PointerEvent& event) {
  if (drag_ == Drag::Scrolls && list_) list_->OnDragEnd(event);
  EndPaint();
  drag_ = Drag::None;
}

void MakeupItemButton::OnDeactivated() {
  EndPaint();
  drag_ = Drag::None;
  MivoUINormalButton::OnDeactivated();
}

void MakeupItemButton::ShowBrush() {
  for (const auto& [from, to] : {std::pair(skin_, dragSkin_), {icon_, dragPicture_}}) {
    if (!from || !to) continue;
    to->SetSprite(from->Sprite());
    to->SetColour(from->Colour());
    UiRect::Of(to->Host())->SetExtraSize(UiRect::Of(from->Host())->Size() * kBrushScale);
    to->Host().SetActive(from->Host().Active());
  }
}

void MakeupItemButton::Paint(const PointerEvent& event) {
  if (dragBrush_) {
    UiRect& brush = *UiRect::Of(*dragBrush_);
    const UiRect& tile = *UiRect::Of(Host());
    brush.SetLocalPosition(Vector3(tile.FromScreen(event.position, uiCamera()) + kBrushOffset, 0));
    dragBrush_->SetActive(true);
  }
  paintSignal_->Dispatch(event.position, itemData_->Category);
}

void MakeupItemButton::EndPaint() {
  if (drag_ != Drag::Paints) return;
  touchLock_.reset();
  if (dragBrush_) dragBrush_->SetActive(false);
  paintEndSignal_->Dispatch(itemData_->Category);
}

// ---- MakeupClearButton

void MakeupClearButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("clearTag", clearTag_);
  list("category", curCategory_);
}

Ref<MakeupClearButton> MakeupClearButton::CreateClearButton(const Ref<Transform>& parent) {
  return MivoLoad::InstantiateOrCreate<MakeupClearButton>(kClearPath, parent);
}

MakeupClearTag MakeupClearButton::TagOf(MivoMakeupCategory category) {
  switch (category) {
    case C::Eyebrow:
    case C::Eyecolor:
    case C::Eyelash:
    case C::Eyeline:
    case C::Eyeshadow:
      return MakeupClearTag::Eye;
    case C::Lipgloss:
    case C::Lipstick:
      return MakeupClearTag::Mouth;
    case C::Cheek:
      return MakeupClearTag::Cheek;
    default:
      return MakeupClearTag::face;
  }
}

void MakeupClearButton::SetData(MivoMakeupCategory category) {
  curCategory_ = category;
  InitTag(category);
}

void MakeupClearButton::OnClick() {
  MivoUINormalButton::OnClick();
  if (!GameMakeupData::IsPaintingType(curCategory_)) {
    cleanDressItemSignal_->Dispatch(curCategory_);
    return;
  }
  cleanItemSignal_->Dispatch(clearTag_);
  makeupClearSignal_->Dispatch(curCategory_);
}

}  // namespace Game
