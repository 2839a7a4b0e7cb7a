// Signals that open a popup.
#pragma once

#include "kernel/GameCommand.h"
#include "kernel/IModalityManager.h"
#include "online/RewardSignals.h"
#include "publishing/IRateUsService.h"
#include "scenes-ui/GameView.h"
#include "scenes-ui/SoundManager.h"

namespace Orvane {

// Only when it is time to ask.
class ShowRateUsCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<IModalityManager> modalityManager_{this};
  Inject<IRateUsService> rateUsService_{this};
};

class OpenSettingCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<IModalityManager> modalityManager_{this};
};

class OpenShopCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<IModalityManager> modalityManager_{this};
};

class ExampleShopButtonCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<IModalityManager> modalityManager_{this};
};

// The button that opens the example's shop. Its template calls OnClick.
class ExampleShopButtonView : public GameView {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 private:
  Inject<ExampleRequestOpenShopSignal> openShopSignal_{this};
  Inject<SoundManager> soundManager_{this};
};

}  // namespace Orvane
