#include "engine/ui/DropDown.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

const Colour kRow(1, 1, 1), kChosenRow(0.94f, 0.91f, 0.97f), kInk(0.176f, 0.165f, 0.361f);

// A child that hangs on the parent's upper edge and is as wide as it.
Ref<UiRect> AddBox(const std::string& name, SceneObject& parent, float top, float height) {
  const auto object = SceneObject::Create(name, parent);
  object->SetLayer(parent.Layer());
  const auto rect = object->Add<UiRect>();
  rect->SetAnchorLow({0, 1});
  rect->SetAnchorHigh({1, 1});
  rect->SetPivot({0.5f, 1});
  rect->SetExtraSize({0, height});
  rect->SetOffset({0, -top, 0});
  return rect;
}

}  // namespace

void DropDown::Members(MemberList& list) {
  Control::Members(list);
  list("options", options_);
  list("chosen", chosen_);
  list("changed", changed_);
}

void DropDown::SetOptions(std::vector<std::string> options) {
  Close();
  options_ = std::move(options);
  ShowChosen();
}

int DropDown::Chosen() const {
  const int last = static_cast<int>(options_.size()) - 1;
  return last < 0 ? -1 : std::clamp(chosen_, 0, last);
}

void DropDown::SetChosen(int index) {
  const int before = Chosen();
  chosen_ = index;
  ShowChosen();
  if (Chosen() != before) changed_.Raise(Chosen());
}

void DropDown::ShowChosen() {
  const auto label = Host().Find<Label>(Scope::All);
  if (label) label->SetText(options_.empty() ? "" : options_[static_cast<std::size_t>(Chosen())]);
}

void DropDown::Close() {
  if (list_) Destroy(std::exchange(list_, nullptr));
}

void DropDown::Use(const PointerEvent&) {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const UiRect* field = UiRect::Of(Host());
  if (list_ || options_.empty() || !canvas || !field) return;

  // Covers the whole canvas, so that a touch beside the list closes it.
  const UiRect& whole = *UiRect::Of(canvas->Host());
  const auto cover = AddBox("DropDownList", canvas->Host(), 0, whole.Height());
  list_ = cover->Host();
  list_->Add<Image>()->SetColour({1, 1, 1, 0});
  list_->Add<PointerHooks>()->Add(PointerKind::Down,
                                  Callback<PointerEvent>([self = Ref<DropDown>(this)](const PointerEvent&) {
                                    if (self) self->Close();
                                  }));

  const Rect area = field->Area();
  const Vector3 corner = cover->ToLocal(field->ToWorld({area.x, area.y, 0}));
  const float height = area.height * static_cast<float>(options_.size());
  const float shown = std::min(height, whole.Height());
  const auto frame = AddBox("Frame", *list_, std::clamp(-corner.y, 0.0f, whole.Height() - shown), shown);
  frame->SetAnchorHigh({0, 1});
  frame->SetPivot({0, 1});
  frame->SetExtraSize({area.width, shown});
  frame->SetOffset({corner.x + whole.Width() / 2, frame->Offset().y, 0});
  frame->Host().Add<ClipArea>();
  const auto rows = AddBox("Rows", frame->Host(), 0, height);
  const auto scroll = frame->Host().Add<ScrollView>();
  scroll->SetContent(rows);
  scroll->SetHorizontal(false);
  for (int i = 0; i < static_cast<int>(options_.size()); ++i) AddRow(rows->Host(), i, area.height);
}

void DropDown::AddRow(SceneObject& rows, int index, float height) {
  const std::string& option = options_[static_cast<std::size_t>(index)];
  const auto row = AddBox(option, rows, height * static_cast<float>(index), height);
  row->Host().Add<Image>()->SetColour(index == Chosen() ? kChosenRow : kRow);
  row->Host().Add<Button>()->Clicked().Add(Callback<>([self = Ref<DropDown>(this), index] {
    if (!self) return;
    self->Close();
    self->SetChosen(index);
  }));
  const auto label = AddBox("Label", row->Host(), 0, height)->Host().Add<Label>();
  label->SetText(option);
  label->SetTouchable(false);
  label->SetColour(kInk);
  if (const auto shownLabel = Host().Find<Label>(Scope::All)) label->SetFontSize(shownLabel->FontSize());
}

}  // namespace engine
