#include "studio/MivoModuleBase.h"

#include "engine/core/Guard.h"
#include "studio/MivoMainController.h"

namespace Tamsel {

// A step that throws must not leave a module that nobody can remove.
void MivoModuleBase::Init(const std::string& moduleId) {
  id_ = moduleId;
  Host().SetName("Module_" + ClassName(*this) + (id_.empty() ? "" : "_" + id_));
  using Step = void (MivoModuleBase::*)();
  for (const Step step :
       {&MivoModuleBase::InitSignals, &MivoModuleBase::StuffSignals, &MivoModuleBase::InitDatas,
        &MivoModuleBase::StuffDatas, &MivoModuleBase::InitObjects, &MivoModuleBase::StuffObjects,
        &MivoModuleBase::InitSubModules, &MivoModuleBase::StuffSubModules}) {
    Guard(this, [&] { (this->*step)(); });
  }
}

void MivoModuleBase::Clean() {
  using Step = void (MivoModuleBase::*)();
  for (const Step step : {&MivoModuleBase::CleanSubModules, &MivoModuleBase::CleanObjects,
                          &MivoModuleBase::CleanDatas, &MivoModuleBase::CleanSignals}) {
    Guard(this, [&] { (this->*step)(); });
  }
}

MivoModuleContainer& MivoModuleBase::Container() {
  return *MivoMainController::Instance();
}

}  // namespace Tamsel
