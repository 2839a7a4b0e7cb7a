#include "studio/widgets/SafeAreaFitter.h"

#include <cmath>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/view/Screen.h"
#include "studio/debug/MivoDebugSettingsData.h"

namespace Tamsel {
namespace {

using EdgeList = std::vector<FitMode>;

Vector2 ScreenSize() {
  return {Screen::Width(), Screen::Height()};
}

// An edge of the anchors follows the mode, or keeps its old place.
void SetAnchors(UiRect& rect, Vector2 low, Vector2 high, Vector2 oldLow, Vector2 oldHigh, FitMode mode) {
  rect.SetAnchorLow(
      {Has(mode, FitMode::Left) ? low.x : oldLow.x, Has(mode, FitMode::Bottom) ? low.y : oldLow.y});
  rect.SetAnchorHigh(
      {Has(mode, FitMode::Right) ? high.x : oldHigh.x, Has(mode, FitMode::Top) ? high.y : oldHigh.y});
}

EdgeList ToEdges(FitMode mode) {
  EdgeList edges;
  for (const FitMode edge : {FitMode::Left, FitMode::Right, FitMode::Top, FitMode::Bottom}) {
    if (Has(mode, edge)) edges.push_back(edge);
  }
  return edges;
}

FitMode FromEdges(const EdgeList& edges) {
  FitMode mode{};
  for (const FitMode edge : edges) mode = mode | edge;
  return mode;
}

std::string Text(const Rect& area) {
  return Format("({0}, {1}, {2}, {3})", area.x, area.y, area.width, area.height);
}

}  // namespace

// ---- SafeAreaBinding

Rect SafeAreaBinding::SafeArea() {
  return Screen::SafeArea();
}

bool SafeAreaBinding::IsSafeAreaInserts() {
  const Rect area = SafeArea();
  const auto differ = [](float a, float b) { return std::abs(a - b) > 0.001f; };
  return differ(area.x, 0) || differ(area.y, 0) || differ(area.width, ScreenSize().x) ||
         differ(area.height, ScreenSize().y);
}

// ---- SafeAreaFitter

void SafeAreaFitter::Members(MemberList& list) {
  Component::Members(list);
  list("refreshMode", refreshMode_);
  list.Property("fitMode", &SafeAreaFitter::Edges, &SafeAreaFitter::SetEdges);
  list("panel", panel_);
}

EdgeList SafeAreaFitter::Edges() const {
  return ToEdges(fitMode_);
}
void SafeAreaFitter::SetEdges(const EdgeList& edges) {
  fitMode_ = FromEdges(edges);
}

// One that goes on fitting begins at once: what stands in the panel measures it when it starts.
void SafeAreaFitter::OnCreated() {
  Refresh(RefreshIsContinuous() ? RefreshFlag::OnUpdate : RefreshFlag::OnAwake);
}

void SafeAreaFitter::OnStarted() {
  Refresh(RefreshFlag::OnStart);
  if (refreshMode_ == RefreshMode::AfterStart) Run(RefreshAfterStart());
}

Routine SafeAreaFitter::RefreshAfterStart() {
  co_await EndOfFrame();
  Refresh(RefreshFlag::AfterStart);
}

void SafeAreaFitter::OnFrame() {
  Refresh(RefreshFlag::OnUpdate);
}

// Whoever stands after it in the hierarchy, such as all in the panel, hears of the new size later and
// measures the panel as it is now.
void SafeAreaFitter::OnResized() {
  Refresh(RefreshFlag::OnUpdate);
}

bool SafeAreaFitter::MatchRefreshFlag(RefreshFlag flag) const {
  return (static_cast<int>(refreshMode_) & static_cast<int>(flag)) == static_cast<int>(flag);
}

bool SafeAreaFitter::ShouldRefresh(RefreshFlag refreshPoint) const {
  return MatchRefreshFlag(refreshPoint) && (RefreshIsContinuous() || !isRefreshed_);
}

void SafeAreaFitter::Refresh(RefreshFlag refreshPoint) {
  if (ShouldRefresh(refreshPoint) && RefreshSafeArea()) isRefreshed_ = true;
}

bool SafeAreaFitter::RefreshSafeArea() {
  if (!panel_) panel_ = UiRect::Of(Host());
  if (!panel_) return false;
  const Rect area = SafeAreaBinding::SafeArea();
  if (!NeedFitSafeArea(area)) return true;
  if (MivoDebugSettingsData::Instance().IsDebugLogEnabled()) {
    Log::Info(Format("ScreenSafeAreaFitter->RefreshSafeArea: obj: [{0}] {1} -> {2}", Host().Name(),
                     Text(lastSafeArea_), Text(area)));
  }
  FitSafeArea(area);
  lastSafeArea_ = area;
  lastFitMode_ = fitMode_;
  return true;
}

bool SafeAreaFitter::NeedFitSafeArea(const Rect& safeArea) const {
  return safeArea != lastSafeArea_ || fitMode_ != lastFitMode_;
}

void SafeAreaFitter::RecordOriginalAnchors() {
  if (isRefreshed_) return;
  originalAnchorLow_ = panel_->AnchorLow();
  originalAnchorHigh_ = panel_->AnchorHigh();
}

void SafeAreaFitter::FitSafeArea(const Rect& safeArea) {
  RecordOriginalAnchors();
  SetAnchors(*panel_, safeArea.Low() / ScreenSize(), safeArea.High() / ScreenSize(), originalAnchorLow_,
             originalAnchorHigh_, fitMode_);
}

// ---- SafeAreaChildAntiFitter

void SafeAreaChildAntiFitter::Members(MemberList& list) {
  Component::Members(list);
  list.Property("antiFitMode", &SafeAreaChildAntiFitter::Edges, &SafeAreaChildAntiFitter::SetEdges);
}

EdgeList SafeAreaChildAntiFitter::Edges() const {
  return ToEdges(antiFitMode_);
}
void SafeAreaChildAntiFitter::SetEdges(const EdgeList& edges) {
  antiFitMode_ = FromEdges(edges);
}

void SafeAreaChildAntiFitter::OnStarted() {
  if (Init()) Run(Follow());
}

bool SafeAreaChildAntiFitter::Init() {
  rect_ = UiRect::Of(Host());
  parentFitter_ = Host().FindAbove<SafeAreaFitter>();
  if (!rect_ || !parentFitter_) return false;
  originalAnchorLow_ = rect_->AnchorLow();
  originalAnchorHigh_ = rect_->AnchorHigh();
  return true;
}

// Between the fitter's turn and the drawing of the same frame, so that no gap ever shows.
Routine SafeAreaChildAntiFitter::Follow() {
  while (parentFitter_) {
    if (parentFitter_->AlreadyRefreshed()) AntiFit();
    if (!parentFitter_->RefreshIsContinuous()) break;
    co_await NextFrame();
  }
}

bool SafeAreaChildAntiFitter::ShouldAntiFit(FitMode fitMode) const {
  return MatchAntiFitMode(fitMode) && parentFitter_->MatchFitMode(fitMode);
}

void SafeAreaChildAntiFitter::AntiFit() {
  const Vector2 low = parentFitter_->Panel()->AnchorLow(), high = parentFitter_->Panel()->AnchorHigh();
  const Vector2 size = high - low;
  if (size.x <= 0 || size.y <= 0) return;
  FitMode mode{};
  for (const FitMode edge : ToEdges(antiFitMode_)) {
    if (ShouldAntiFit(edge)) mode = mode | edge;
  }
  SetAnchors(*rect_, -low / size, (1.0f - high) / size + 1.0f, originalAnchorLow_, originalAnchorHigh_, mode);
}

}  // namespace Tamsel
