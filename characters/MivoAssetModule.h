// Brings the characters into the game: their configuration, their saved outfits and the control that makes
// them.
#pragma once

#include "characters/MivoAssetControl.h"
#include "characters/MivoRoleControl.h"
#include "studio/modules/MivoModuleBase.h"

namespace Tamsel {

class MivoAssetModule : public MivoModuleBase {
 public:
  const Ref<MivoAssetControl>& AssetControl() const { return assetControl_; }
  const Ref<MivoRoleControl>& RoleControl() const { return roleControl_; }

 protected:
  void InitSignals() override;
  void InitDatas() override;
  void InitObjects() override;

 private:
  Ref<MivoAssetControl> assetControl_;
  Ref<MivoRoleControl> roleControl_;
};

}  // namespace Tamsel
