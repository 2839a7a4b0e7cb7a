// Tells testers which build they hold: the commit and when it was built, from a file of the package, in a
// corner of the screen. It comes and goes with a hidden sequence of taps on the screen's corners, edges and
// middle.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/core/Members.h"
#include "engine/scene/Component.h"
#include "engine/view/Overlay.h"
#include "studio/Studio.h"

namespace Tamsel {

struct MivoVCSInfo {
  std::string CommitId;
  std::string LoadTime;  // when it was built: UTC, as "31-01-2024 12:00"

  void Members(MemberList& list) {
    list("CommitId", CommitId);
    list("LoadTime", LoadTime);
  }
};

class MivoVCSInfoDisplayer : public Component, public OverlayHandler {
 public:
  static constexpr const char* INFO_FILE_NAME = "mivo_vcsinfo.json";
  static constexpr const char* INFO_TIME_FORMAT = "dd-MM-yyyy HH:mm";

  enum class LoadStatus { None, Loaded, LoadFailed };

  // A column, a row, or one of each.
  enum class MivoVCSAlignX { None = 0, Left = 1, Center = 2, Right = 4 };
  enum class MivoVCSAlignY { None = 0, Upper = 16, Middle = 32, Lower = 64 };
  enum class MivoVCSAnchor {
    None = 0,
    UpperLeft = 17,
    UpperCenter = 18,
    UpperRight = 20,
    MiddleLeft = 33,
    MiddleCenter = 34,
    MiddleRight = 36,
    LowerLeft = 65,
    LowerCenter = 66,
    LowerRight = 68
  };
  BOOST_DESCRIBE_NESTED_ENUM(MivoVCSAnchor, None, UpperLeft, UpperCenter, UpperRight, MiddleLeft,
                             MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

  static MivoVCSAlignX GetAlignX(MivoVCSAnchor anchor) {
    return static_cast<MivoVCSAlignX>(static_cast<int>(anchor) & 0x0F);
  }
  static MivoVCSAlignY GetAlignY(MivoVCSAnchor anchor) {
    return static_cast<MivoVCSAlignY>(static_cast<int>(anchor) & 0xF0);
  }
  static MivoVCSAnchor GetAnchor(MivoVCSAlignX x, MivoVCSAlignY y) {
    return static_cast<MivoVCSAnchor>(static_cast<int>(x) | static_cast<int>(y));
  }

  // Reads the file when it is switched on for the first time.
  void DisplayVCSInfo(bool display);
  bool IsDisplayed() const { return shouldDisplay_ && loadStatus_ == LoadStatus::Loaded; }
  // "31-01-2024 13:00 [commit]", in local time.
  std::string DisplayContent() const;

  // A tap, in pixels from the lower left, and the place that it counts as.
  void TouchPosition(Vector2 pos);
  MivoVCSAnchor GetTouchPoint(Vector2 pos) const;

  void OnStarted() override;
  void OnFrame() override;
  void OnOverlay() override;
  void Members(MemberList& list) override;

 private:
  void LoadVCSInfo();

  bool showOnStart_ = false;
  LoadStatus loadStatus_ = LoadStatus::None;
  MivoVCSInfo vcsInfo_;
  std::string displayContent_;
  bool shouldDisplay_ = false;
  Colour displayColor_{0, 1, 0};
  MivoVCSAnchor displayAnchor_ = MivoVCSAnchor::LowerRight;
  std::vector<MivoVCSAnchor> detectSequence_{MivoVCSAnchor::UpperRight, MivoVCSAnchor::LowerLeft,
                                             MivoVCSAnchor::MiddleCenter, MivoVCSAnchor::UpperLeft};
  Vector2 detectBounds_{0.15f, 0.15f};  // of the places, as fractions of the screen
  float detectTimeout_ = 2;             // seconds between two taps
  std::vector<MivoVCSAnchor> matched_;  // the last taps, as far as they begin the sequence
  float lastMatchTime_ = 0;
};

}  // namespace Tamsel
