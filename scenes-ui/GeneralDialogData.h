// What the framework's message box shows. A part without a text or picture is left out.
//
//   auto data = std::make_shared<GeneralDialogData>();
//   data->title = "Sorry";
//   data->buttons.push_back(std::make_shared<DialogButtonData>("Again", [] { ... }));
#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

#include "engine/injection/Signal.h"
#include "foundation/Foundation.h"

namespace Orvane {

// A button that only closes the box.
class BasicDialogButtonData {
 public:
  BasicDialogButtonData() = default;
  explicit BasicDialogButtonData(std::string caption) : caption(std::move(caption)) {}
  virtual ~BasicDialogButtonData() = default;

  // What else a click does, before the box closes.
  virtual void Dispatch() {}

  std::string caption = "Caption";
};

class DialogButtonData : public BasicDialogButtonData {
 public:
  DialogButtonData() = default;
  DialogButtonData(std::string caption, Callback<> action)
      : BasicDialogButtonData(std::move(caption)), dispatchAction(std::move(action)) {}

  void Dispatch() override { dispatchAction(); }

  Callback<> dispatchAction;
};

class SignalDialogButtonData : public BasicDialogButtonData {
 public:
  SignalDialogButtonData() = default;
  // The values must be those of the signal.
  SignalDialogButtonData(std::string caption, const Ref<SignalBase>& signal, std::vector<std::any> args = {})
      : BasicDialogButtonData(std::move(caption)), signal(signal), args(std::move(args)) {}

  void Dispatch() override {
    if (signal) signal->DispatchAny(args);
  }

  Ref<SignalBase> signal;
  std::vector<std::any> args;
};

class GeneralDialogData {
 public:
  std::string title = "Title";
  std::string message = "Message";
  std::string imageTemplatePath;
  bool hasCloseButton = true;
  std::vector<std::shared_ptr<BasicDialogButtonData>> buttons;
};

}  // namespace Orvane
