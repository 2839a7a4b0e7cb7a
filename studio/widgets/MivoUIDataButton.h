#pragma once

#include <utility>

#include "engine/core/Members.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

// A button that carries what it stands for. TButton is the class below it that its listener wants to get.
template <class TData, class TButton>
class MivoUIDataButton : public MivoUINormalButton {
 public:
  Callback<Ref<TButton>> OnClickAction;

  const TData& ButtonData() const { return data_; }
  void SetButtonData(TData data) { data_ = std::move(data); }

  void OnClick() override {
    MivoUINormalButton::OnClick();
    if (OnClickAction) OnClickAction(Ref<TButton>(dynamic_cast<TButton*>(this)));
  }
  void Members(MemberList& list) override {
    MivoUINormalButton::Members(list);
    list("data", data_);
  }

 private:
  TData data_{};
};

}  // namespace Tamsel
