#include "studio/screens/AppServices.h"

#include "engine/core/Files.h"
#include "engine/device/Device.h"
#include "studio/device/MivoNative.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/texts/MivoLocalization.h"

namespace Tamsel {

void SaveImageCommand::Execute() {
  Retain();
  MivoMainController::Instance()->Run(Save(Shared(this)));
}

Routine SaveImageCommand::Save(std::shared_ptr<SaveImageCommand> self) {
  const std::filesystem::path file = *self->imagePath_;
  bool isSaved = false;
  co_await CopyToPhotos(file, [&isSaved](bool answer) { isSaved = answer; });
  Files::Delete(file);
  self->Release();
  if (*self->endAction_) (*self->endAction_)(isSaved);
}

Routine SaveImageCommand::CopyToPhotos(std::filesystem::path file, Callback<bool> endAction) {
  bool isGranted = false;
  co_await MivoMainController::PluginManager()->RequestPermission(
      MivoPluginManager::PERMISSION_WRITE_EXTERNAL_STORAGE,
      MivoLocalization::Get("txt_permission_rationale_save_to_gallery"),
      [&isGranted](bool answer) { isGranted = answer; });
  const bool isSaved = isGranted && Device::SaveToGallery(file, file.stem().string());
  MivoNative::ShowPrompt(isSaved ? MivoLocalization::Get("txt_prompt_info_share_photo_album_succeed")
                                 : MivoLocalization::Get("txt_prompt_info_share_photo_album_failed") + "\n");
  if (endAction) endAction(isSaved);
}

void MivoFlurry::LogEventDeltaDNA(const std::string& eventName,
                                  const IAnalyticsService::EventParams& eventParams) {
  if (const auto service = MivoRoot::GetInstance<AnalyticsService>())
    service->LogEvent(AnalyticsTargets::ANALYTICS_TARGET_DELTA_DNA, eventName, eventParams, false);
}

}  // namespace Tamsel

void MivoSessionStartCommand::Execute() {
  if (Tamsel::MivoGlobalData::GamePlayIsStarted()) ShowSessionStartCommand::Execute();
}

Signal<>& MivoSignals::MivoCloseAllStoryDialog() {
  static Signal<> signal;
  return signal;
}
