// Keeps interface objects clear of notches and round corners: the screen's safe area lies inside of them.
#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/UiRect.h"
#include "studio/Studio.h"

namespace Tamsel {

class SafeAreaBinding {
 public:
  // In pixels from the lower left.
  static Rect SafeArea();
  // It is smaller than the screen.
  static bool IsSafeAreaInserts();
};

// Edges, as bits.
enum class FitMode { Left = 1, Right = 2, Top = 4, Bottom = 8 };
BOOST_DESCRIBE_ENUM(FitMode, Left, Right, Top, Bottom)
constexpr FitMode FIT_MODE_ALL{15};
constexpr FitMode operator|(FitMode a, FitMode b) {
  return static_cast<FitMode>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(FitMode mode, FitMode edges) {
  return (static_cast<int>(mode) & static_cast<int>(edges)) == static_cast<int>(edges);
}

// Hangs a panel on the edges of the safe area.
class SafeAreaFitter : public Component {
 public:
  // The bits of a refresh mode: when it fits, and whether it goes on doing so.
  enum class RefreshFlag {
    Once = 0,
    Continuous = 1,
    OnAwake = 256,
    OnStart = 512,
    AfterStart = 1024,
    OnUpdate = 2048
  };
  BOOST_DESCRIBE_NESTED_ENUM(RefreshFlag, Once, Continuous, OnAwake, OnStart, AfterStart, OnUpdate)
  enum class RefreshMode {
    OnAwake = 256,
    OnStart = 512,
    AfterStart = 1024,
    OnUpdateOnce = 2048,
    OnUpdateContinuously = 2049
  };
  BOOST_DESCRIBE_NESTED_ENUM(RefreshMode, OnAwake, OnStart, AfterStart, OnUpdateOnce, OnUpdateContinuously)

  // Fits the panel when the mode names this moment, once or whenever something has changed.
  void Refresh(RefreshFlag refreshPoint);
  // False when there is no panel.
  bool RefreshSafeArea();
  void FitSafeArea(const Rect& safeArea);
  bool NeedFitSafeArea(const Rect& safeArea) const;
  void RecordOriginalAnchors();

  bool ShouldRefresh(RefreshFlag refreshPoint) const;
  bool MatchRefreshFlag(RefreshFlag flag) const;
  bool MatchFitMode(FitMode fitMode) const { return Has(fitMode_, fitMode); }

  bool AlreadyRefreshed() const { return isRefreshed_; }
  bool RefreshIsContinuous() const { return MatchRefreshFlag(RefreshFlag::Continuous); }
  const Ref<UiRect>& Panel() const { return panel_; }

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnResized() override;
  // "fitMode" is a list of edges.
  void Members(MemberList& list) override;

 private:
  Routine RefreshAfterStart();
  std::vector<FitMode> Edges() const;
  void SetEdges(const std::vector<FitMode>& edges);

  RefreshMode refreshMode_ = RefreshMode::OnStart;
  bool isRefreshed_ = false;
  FitMode fitMode_ = FIT_MODE_ALL, lastFitMode_{};
  Vector2 originalAnchorLow_{0}, originalAnchorHigh_{0};
  Ref<UiRect> panel_;
  Rect lastSafeArea_;
};

// Lets a child of a fitted panel, such as its background, cover the whole screen all the same. A fitter that
// fits only once must have done so before its child starts.
class SafeAreaChildAntiFitter : public Component {
 public:
  // False when there is nothing to do: it needs a rectangle and a fitter above.
  bool Init();
  void AntiFit();
  bool ShouldAntiFit(FitMode fitMode) const;
  bool MatchAntiFitMode(FitMode fitMode) const { return Has(antiFitMode_, fitMode); }

  void OnStarted() override;
  // "antiFitMode" is a list of edges.
  void Members(MemberList& list) override;

 private:
  Routine Follow();
  std::vector<FitMode> Edges() const;
  void SetEdges(const std::vector<FitMode>& edges);

  FitMode antiFitMode_ = FIT_MODE_ALL;
  Ref<UiRect> rect_;
  Ref<SafeAreaFitter> parentFitter_;
  Vector2 originalAnchorLow_{0}, originalAnchorHigh_{0};
};

}  // namespace Tamsel
