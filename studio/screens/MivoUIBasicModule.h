// Brings the signals on which all buttons report.
#pragma once

#include "studio/modules/MivoModuleBase.h"

namespace Tamsel {

class MivoUIBasicModule : public MivoModuleBase {
 protected:
  void InitSignals() override;
};

}  // namespace Tamsel
