/*
 * Shows a line with build time and commit, read from a packaged file, and switches it on or off by
 * a sequence of taps. A click passes from OnFrame() to TouchPosition(), which maps it to a place,
 * compares the run of places with the sequence and, once it is complete, calls DisplayVCSInfo().
 * The file is read on the first switching on, and OnOverlay() draws nothing until that has
 * succeeded.
 */
#include "studio/debug/MivoVCSInfoDisplayer.h"

#include <algorithm>
#include <span>

#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "foundation/AssetUtils.h"

namespace Tamsel {

void MivoVCSInfoDisplayer::Members(MemberList& list) {
  Component::Members(list);
  list("showOnStart", showOnStart_);
  list("displayColor", displayColor_);
  list("displayAnchor", displayAnchor_);
  list("detectSequence", detectSequence_);
  list("detectBounds", detectBounds_);
  list("detectTimeout", detectTimeout_);
}

void MivoVCSInfoDisplayer::OnStarted() {
  if (showOnStart_) DisplayVCSInfo(true);
}

void MivoVCSInfoDisplayer::DisplayVCSInfo(bool display) {
  shouldDisplay_ = display;
  // One attempt is all there is: after a failure the status is no longer None, so switching on
  // again doesn't read the file again.
  if (display && loadStatus_ == LoadStatus::None) LoadVCSInfo();
}

void MivoVCSInfoDisplayer::LoadVCSInfo() {
  // Set first, so that each early return below leaves the load marked as failed.
  loadStatus_ = LoadStatus::LoadFailed;
  const auto text = AssetUtils::ReadStreamingAssetsFile(INFO_FILE_NAME);
  if (!text) {
    return Log::Warning(Format("{0}->LoadVCSInfoAsync: load vcs info FAILED! [{1}]", ClassName(*this),
                               std::string("no ") + INFO_FILE_NAME));
  }
  const auto info = FromJson<MivoVCSInfo>(*text);
  if (!info.record || info.record->CommitId.empty()) return;
  vcsInfo_ = *info.record;
  displayContent_ = DisplayContent();
  loadStatus_ = LoadStatus::Loaded;
}

std::string MivoVCSInfoDisplayer::DisplayContent() const {
  const auto built = DateTime::Parse(vcsInfo_.LoadTime, INFO_TIME_FORMAT);
  if (!built) {
    Log::Error(
        Format("{0}->InitDisplayContent: load time parse failed [{1}]", ClassName(*this), vcsInfo_.LoadTime));
  }
  // A time that can't be parsed leaves its part empty but keeps the commit, as in " [abc]", and
  // the load still succeeds.
  return (built ? built->ToLocal().Text(INFO_TIME_FORMAT) : "") + " [" + vcsInfo_.CommitId + "]";
}

void MivoVCSInfoDisplayer::OnOverlay() {
  if (!IsDisplayed()) return;
  const Vector2 screen(Screen::Width(), Screen::Height());
  const BoxStyle style{std::max(std::ceil(screen.y * 0.02f), 16.0f), displayColor_, true};
  const Vector2 size = Overlay::TextSize(displayContent_, style) + Vector2(4, 0), room = screen - size;
  const MivoVCSAlignX column = GetAlignX(displayAnchor_);
  const MivoVCSAlignY row = GetAlignY(displayAnchor_);
  const float x = column == MivoVCSAlignX::Right ? 1 : column == MivoVCSAlignX::Center ? 0.5f : 0;
  // Lower is 1 here because the overlay counts y from the top, while taps count it from the
  // bottom. With a screen 1080 high and a box of 30, room.y is 1050, so the lower row starts at
  // 1050 and the middle one at 525.
  const float y = row == MivoVCSAlignY::Lower ? 1 : row == MivoVCSAlignY::Middle ? 0.5f : 0;
  Overlay::Box({room.x * x, room.y * y, size.x, size.y}, displayContent_, style);
}

// ---- Taps

void MivoVCSInfoDisplayer::OnFrame() {
  if (Input::MouseDown()) TouchPosition(Input::PointerPosition());
}

// With bounds of 0.15 the left column ends at 0.15, the right one starts at 0.85 and the centre
// runs from 0.425 to 0.575. Between them lies None, and a tap may then yield only a column or only
// a row.
MivoVCSInfoDisplayer::MivoVCSAnchor MivoVCSInfoDisplayer::GetTouchPoint(Vector2 pos) const {
  const Vector2 at = pos / Vector2(Screen::Width(), Screen::Height());
  MivoVCSAlignX column = MivoVCSAlignX::None;
  if (at.x <= detectBounds_.x) {
    column = MivoVCSAlignX::Left;
  } else if (at.x >= 1 - detectBounds_.x) {
    column = MivoVCSAlignX::Right;
  } else if (std::abs(at.x - 0.5f) <= detectBounds_.x / 2) {
    column = MivoVCSAlignX::Center;
  }
  MivoVCSAlignY row = MivoVCSAlignY::None;
  if (at.y >= 1 - detectBounds_.y) {
    row = MivoVCSAlignY::Upper;
  } else if (at.y <= detectBounds_.y) {
    row = MivoVCSAlignY::Lower;
  } else if (std::abs(at.y - 0.5f) < detectBounds_.y / 2) {
    row = MivoVCSAlignY::Middle;
  }
  return GetAnchor(column, row);
}

void MivoVCSInfoDisplayer::TouchPosition(Vector2 pos) {
  if (detectSequence_.empty()) return;
  if (Time::Now() - lastMatchTime_ > detectTimeout_) matched_.clear();
  const MivoVCSAnchor point = GetTouchPoint(pos);
  if (point == MivoVCSAnchor::None) return matched_.clear();
  matched_.push_back(point);
  // Drops the oldest taps until the rest begins the sequence, so a false start can still serve as
  // a new one: UpperRight twice leaves one UpperRight. An empty list matches too, which ends the
  // loop. Full matches are cleared below, so first() isn't asked for more than the sequence holds.
  const auto begins = [this] {
    return std::ranges::equal(matched_, std::span(detectSequence_).first(matched_.size()));
  };
  while (!begins()) matched_.erase(matched_.begin());
  lastMatchTime_ = Time::Now();
  if (matched_.size() < detectSequence_.size()) return;
  matched_.clear();
  DisplayVCSInfo(!shouldDisplay_);
}

}  // namespace Tamsel
