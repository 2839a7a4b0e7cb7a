// Brings the resource layer up when the program starts: reads its configuration, then loads every location
// and every bundle.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "startup/GameInitializer.h"
#include "studio/resources/LoadRequest.h"

namespace Game {

class GameAssetHelperSample {
 public:
  static GameAssetHelperSample& Instance();

  // The configuration was read and accepted.
  bool IsInited() const { return isInited_; }
  Routine Init();
  static std::shared_ptr<Tamsel::LoadRequest> LoadAllLocationsAsync();
  static std::shared_ptr<Tamsel::LoadRequest> LoadAllAssetBundlesAsync();
  // Has the dress configuration read, once the game has something that keeps it.
  bool IsDressConfigLoaded() const { return isDressConfigLoaded_; }
  void LoadDressConfig();

  // For tests: as it was at the program's start.
  void Reset() { isInited_ = isDressConfigLoaded_ = false; }

 private:
  bool isInited_ = false;
  bool isDressConfigLoaded_ = false;
};

// On the start-up object. The start goes on without a bundle that cannot be loaded, but not without the
// configuration.
class GameAssetPreInitSample : public Component, public Orvane::IApplicationPreInit {
 public:
  Event<bool>& Done() override { return done_; }
  void Init() override { Run(InitAsync()); }
  std::shared_ptr<Orvane::ITask> GetInitializer(const Ref<Orvane::IServiceResolver>& resolver) override;
  void Members(MemberList& list) override;

 private:
  Routine InitAsync();
  // Moves the bar on from "start" by "share".
  Routine Load(const char* what, std::shared_ptr<Tamsel::LoadRequest> request, float start, float share);
  void ShowProgress(float progress);

  Event<bool> done_;
  // Both may be missing.
  Ref<Image> loadingBar_;
  Ref<Label> loadingInfo_;  // what went wrong
};

}  // namespace Game
