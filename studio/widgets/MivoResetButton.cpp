/*
 * Deletes the saved preferences, the asset cache and the "DB" folder when it is clicked in god
 * mode. It then asks for a restart by its label and turns the pointers off, so that nothing more
 * can be touched.
 */
#include "studio/widgets/MivoResetButton.h"

#include <filesystem>
#include <system_error>

#include "engine/assets/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "studio/debug/MivoDebugSettingsData.h"

namespace Tamsel {

void MivoResetButton::OnRegister() {
  MivoUINormalButton::OnRegister();
  nameText_ = Host().Find<Label>();
  if (!MivoDebugSettingsData::Instance().IsGodModeEnabled()) Host().SetActive(false);
}

void MivoResetButton::OnClick() {
  MivoUINormalButton::OnClick();
  if (!MivoDebugSettingsData::Instance().IsGodModeEnabled()) return;
  Preferences::DeleteAll();
  Preferences::Save();
  Bundle::ClearCache();
  std::error_code error;
  // With an error code it does not throw: a failure is logged and the steps below still run. A
  // folder that does not exist is no error.
  std::filesystem::remove_all(Files::PersistentFolder() / "DB", error);
  if (error) Log::Error("The player's data is still there: " + error.message());
  if (nameText_) nameText_->SetText("Restart");
  Pointers::SetEnabled(false);  // until the program starts again
}

}  // namespace Tamsel
