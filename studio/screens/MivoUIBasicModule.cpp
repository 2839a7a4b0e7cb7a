#include "studio/screens/MivoUIBasicModule.h"

#include "engine/injection/Command.h"
#include "engine/scene/Scenes.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {
namespace {

// One for all buttons, which come by the hundred: each would have to listen from its first moment on.
class TriggerClickCommand : public Command {
 public:
  void Execute() override {
    std::vector<Ref<MivoUINormalButton>> buttons;
    for (const SceneObject* root : Scenes::Roots()) {
      const auto found = root->FindAll<MivoUINormalButton>(Scope::All);
      buttons.insert(buttons.end(), found.begin(), found.end());
    }
    for (const auto& button : buttons) {
      if (button && button->Registered()) button->OnTriggerClick(*id_);
    }
  }

 private:
  Inject<MivoUIButtonIDProperty> id_{this};
};

}  // namespace

void MivoUIBasicModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MivoUIButtonClickSignal>();
  Bind<MivoUIButtonTriggerClickSignal>();
  BindCommand<MivoUIButtonTriggerClickSignal, TriggerClickCommand>();
}

}  // namespace Tamsel
