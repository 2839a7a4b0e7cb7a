// A log on the screen for scenes that load: lines with the seconds since it began, faults in colour, older
// pages, a filter, and one more line for what takes long. It stays when its scene goes. Any code can write
// to it; without one on the screen nothing happens.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "developer/DebugPanelLogger.h"
#include "engine/core/Colour.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/Foundation.h"

namespace Orvane {

class DebugLoadingView : public Component {
 public:
  static constexpr int MAX_PAGES = 8;

  int maxLines = 100;  // a page that holds more is full

  // The one that came last, or none.
  static const Ref<DebugLoadingView>& Instance() { return instance_; }

  static void SetText(const std::string& text) { SetText(text, {1, 1, 1}); }
  static void SetText(const std::string& text, const Colour& colour);
  static void SetWarning(const std::string& text);
  static void SetError(const std::string& text);
  // A line of its own, with the seconds since it was set. Only where the template switches it on.
  static void SetExtraLoadingInfo(const std::string& text);
  // Takes a line of the program's log; only warnings and worse are shown.
  static void Orvane_Logger_MessageLogged(const std::string& message, const std::string& stackTrace,
                                          LogKind kind);

  void ToggleLogPanel();
  void PageLeft();
  void PageRight();
  // Shows only lines that hold the text, whatever its case. Lines that come later wait until it is emptied.
  void UpdateFilter(std::string filter);
  void LoadInitScene();
  void LoadSplashScene();
  void SetLoading() { ResetDebug(); }

  // The text does not jump while new lines come.
  bool ScrollLockActive() const { return isScrollLocked_; }
  void SetScrollLockActive(bool isLocked) { isScrollLocked_ = isLocked; }
  // The filter colours what it finds and hides nothing.
  bool ColorFilter() const { return hasColorFilter_; }
  void SetColorFilter(bool isOn) { hasColorFilter_ = isOn; }
  // The page that is shown.
  const std::string& CurrentDebugData() const;

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override { logger_->Deliver(); }
  void OnDestroyed() override { logger_->SetOn(false); }
  void Members(MemberList& list) override;

 private:
  void ResetDebug();
  void AppendLine(const std::string& text, const Colour& colour);
  void AddStringBuilder();
  void SetCurrentPage(int page);
  void ShowPaging(bool isShown);
  void ShowText(const std::string& text);
  void OnLogged(DebugPanelLogger::Line line);
  Routine Refresh();

  static Ref<DebugLoadingView> instance_;

  Ref<Label> text_, currentPageText_, extraInfoText_;
  Ref<SceneObject> debugPanel_, button_, pageLeft_, pageRight_;
  Ref<ScrollView> scrollRect_;

  std::shared_ptr<DebugPanelLogger> logger_;
  bool isScrollLocked_ = false, hasColorFilter_ = false, isDebugActive_ = false;
  std::string extraInfo_;
  double firstLogTime_ = 0, firstExtraInfoTime_ = 0;
  bool isChanged_ = false;

  std::vector<std::string> pages_;  // new lines go to the last one
  int lineCount_ = 0;               // of that page
  int currentPage_ = -1;
  bool isPaging_ = false;                   // an older page is shown
  std::string filter_;                      // empty: the whole page is shown
  std::vector<std::string> filteredLines_;  // in which the filter looks
};

}  // namespace Orvane
