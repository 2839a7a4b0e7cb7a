#include "developer/DebugLoadingView.h"

#include <algorithm>

#include "developer/GrowingText.h"
#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/ColorUtils.h"

namespace Orvane {
namespace {

constexpr Colour kWhite(1, 1, 1), kYellow(1, 0.9216f, 0.0157f), kRed(1, 0, 0);
constexpr float kRefreshTime = 0.5f;

std::string Mark(const std::string& text, const Colour& colour) {
  return Format("<color=#{0}>{1}</color>", ColorUtils::ColorToHex(colour.Bytes(), false), text);
}

}  // namespace

Ref<DebugLoadingView> DebugLoadingView::instance_;

void DebugLoadingView::Members(MemberList& list) {
  Component::Members(list);
  list("text", text_);
  list("currentPageText", currentPageText_);
  list("debugPanel", debugPanel_);
  list("button", button_);
  list("scrollRect", scrollRect_);
  list("pageLeft", pageLeft_);
  list("pageRight", pageRight_);
  list("extraInfoText", extraInfoText_);
  list("debugActive", isDebugActive_);
  list("maxLines", maxLines);
  list.Operation("ToggleLogPanel", &DebugLoadingView::ToggleLogPanel);
  list.Operation("PageLeft", &DebugLoadingView::PageLeft);
  list.Operation("PageRight", &DebugLoadingView::PageRight);
  list.Operation("UpdateFilter", &DebugLoadingView::UpdateFilter);
  list.Operation("LoadInitScene", &DebugLoadingView::LoadInitScene);
  list.Operation("LoadSplashScene", &DebugLoadingView::LoadSplashScene);
  list.Operation("SetLoading", &DebugLoadingView::SetLoading);
  list.Operation("SetScrollLockActive", &DebugLoadingView::SetScrollLockActive);
  list.Operation("SetColorFilter", &DebugLoadingView::SetColorFilter);
}

void DebugLoadingView::OnCreated() {
  Scenes::KeepAlive(Host());
  instance_ = this;
  ResetDebug();
  logger_ = DebugPanelLogger::Install(true);
  logger_->OnLogEvent().Add(this, &DebugLoadingView::OnLogged);
  logger_->SetOn(true);
}

void DebugLoadingView::OnStarted() {
  Run(Refresh());
}

// ---- Whoever has something to say

void DebugLoadingView::SetText(const std::string& text, const Colour& colour) {
  if (!instance_ || text.empty()) return;
  if (instance_->lineCount_ > instance_->maxLines) instance_->AddStringBuilder();
  instance_->AppendLine(text, colour);
}

void DebugLoadingView::SetWarning(const std::string& text) {
  SetText(text, kYellow);
}

void DebugLoadingView::SetError(const std::string& text) {
  SetText(text, kRed);
}

void DebugLoadingView::SetExtraLoadingInfo(const std::string& text) {
  if (!instance_ || !instance_->extraInfoText_ || !instance_->isDebugActive_) return;
  instance_->extraInfo_ = text;
  instance_->extraInfoText_->SetText(text);
  instance_->firstExtraInfoTime_ = Time::Real();
}

void DebugLoadingView::Orvane_Logger_MessageLogged(const std::string& message, const std::string& stackTrace,
                                                   LogKind kind) {
  if (kind == LogKind::Warning) return SetWarning(message);
  if (kind == LogKind::Exception) return SetError(message + ": " + stackTrace);
  if (kind != LogKind::Error) return;
  const std::size_t start = message.find(":Error:");
  SetError(message.substr(start == std::string::npos ? 0 : start) + ": " + stackTrace);
}

void DebugLoadingView::OnLogged(DebugPanelLogger::Line line) {
  // With several on the screen, the last one shows it for all.
  if (instance_ == this) Orvane_Logger_MessageLogged(line.text, line.trace, line.kind);
}

// ---- Pages

void DebugLoadingView::ResetDebug() {
  firstLogTime_ = Time::Real();
  isChanged_ = true;
  AddStringBuilder();
  ShowPaging(false);
}

void DebugLoadingView::AppendLine(const std::string& text, const Colour& colour) {
  pages_.back() += Format("{0:0.00}", Time::Real() - firstLogTime_) + ":" +
                   (colour == kWhite ? text : Mark(text, colour)) + "\n";
  ++lineCount_;
  isChanged_ = true;
}

void DebugLoadingView::AddStringBuilder() {
  pages_.emplace_back();
  if (pages_.size() > MAX_PAGES) {
    pages_.erase(pages_.begin());
    // The others have moved up, and with them the one that is being read.
    if (isPaging_) SetCurrentPage(std::max(currentPage_ - 1, 0));
  }
  lineCount_ = 0;
  scrollRect_->SetPartY(0);
  if (!isPaging_) SetCurrentPage(static_cast<int>(pages_.size()) - 1);
  if (pages_.size() > 1) ShowPaging(true);
}

void DebugLoadingView::SetCurrentPage(int page) {
  currentPage_ = page;
  currentPageText_->SetText(Format("{0}/{1}", page + 1, pages_.size()));
  scrollRect_->SetPartY(1);
}

void DebugLoadingView::ShowPaging(bool isShown) {
  pageLeft_->SetActive(isShown);
  pageRight_->SetActive(isShown);
  currentPageText_->Host().SetActive(isShown);
}

void DebugLoadingView::PageLeft() {
  if (!isPaging_ && pages_.size() > 1) {
    isPaging_ = true;
    SetCurrentPage(static_cast<int>(pages_.size()) - 2);
  } else if (currentPage_ > 0) {
    SetCurrentPage(currentPage_ - 1);
  } else {
    return;
  }
  isChanged_ = true;
}

void DebugLoadingView::PageRight() {
  const int last = static_cast<int>(pages_.size()) - 1;
  if (!isPaging_ || currentPage_ >= last) return;
  SetCurrentPage(currentPage_ + 1);
  isPaging_ = currentPage_ < last;
  isChanged_ = true;
}

const std::string& DebugLoadingView::CurrentDebugData() const {
  return isPaging_ ? pages_[static_cast<std::size_t>(currentPage_)] : pages_.back();
}

// ---- What is shown

void DebugLoadingView::ToggleLogPanel() {
  debugPanel_->SetActive(!debugPanel_->Active());
  button_->SetActive(true);
  if (debugPanel_->Active()) UpdateFilter(filter_);
}

void DebugLoadingView::ShowText(const std::string& text) {
  if (debugPanel_->Active()) SetGrowingText(*text_, text);
}

Routine DebugLoadingView::Refresh() {
  while (true) {
    if (std::exchange(isChanged_, false) && filter_.empty()) {
      ShowText(CurrentDebugData());
      if (isScrollLocked_) scrollRect_->SetPartY(1);
      scrollRect_->SetPartX(0);
    }
    if (extraInfoText_ && !extraInfo_.empty()) {
      extraInfoText_->SetText(extraInfo_ + Format(" {0:0.00}", Time::Real() - firstExtraInfoTime_));
    }
    co_await Seconds(kRefreshTime);
  }
}

void DebugLoadingView::UpdateFilter(std::string filter) {
  filter_ = filter;
  if (filter.empty()) {
    filteredLines_.clear();
    return ShowText(CurrentDebugData());
  }
  if (filteredLines_.empty()) filteredLines_ = Split(pages_.back(), "\n");
  std::string found;
  for (const std::string& line : filteredLines_) {
    const bool isMatch = Lower(line).find(Lower(filter)) != std::string::npos;
    if (!isMatch && !hasColorFilter_) continue;
    found += (isMatch && hasColorFilter_ ? Mark(line, kYellow) : line) + "\n";
  }
  ShowText(found);
  if (!hasColorFilter_) scrollRect_->SetPartY(1);
  scrollRect_->SetPartX(0);
}

// ---- Scenes

void DebugLoadingView::LoadInitScene() {
  ResetDebug();
  Scenes::Load("Init");
}

void DebugLoadingView::LoadSplashScene() {
  ResetDebug();
  Scenes::Load("SplashScreen");
}

}  // namespace Orvane
