#include "game/map/RankList.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numeric>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/TouchLock.h"

namespace Game {
namespace {

constexpr float kRowHeight = 84;  // with the gap below it
constexpr float kLiftTime = 0.3f;
constexpr int kRowsAFrame = 10;

// Long ways go quicker. The shortest can still be followed.
float TimeFor(int places) {
  constexpr float kShortest = 0.8f;
  const float time = static_cast<float>(places) * (places > 50 ? 0.02f : places > 20 ? 0.05f : 0.1f);
  return std::max(time, kShortest);
}

}  // namespace

// ---- RankRow

void RankRow::Members(MemberList& list) {
  GameView::Members(list);
  list("mine", mine_);
  list("ownPlace", ownPlace_);
  list("rankIcon", rankIcon_);
  list("rank", rankText_);
}

void RankRow::SetNumber(int place) {
  const bool hasMedal = place <= 3;
  rankIcon_->Host().SetActive(hasMedal);
  rankText_->Host().SetActive(!hasMedal);
  ownPlace_->SetActive(!hasMedal);
  if (hasMedal) {
    MivoSprite::SetSprite(*rankIcon_, MedalOf(place));
  } else {
    rankText_->SetText(std::to_string(place));
  }
}

// ---- RankList

void RankList::Members(MemberList& list) {
  Component::Members(list);
  list("scrollView", scrollView_);
  list("content", content_);
}

Routine RankList::Fill(int count, int place, std::function<Ref<RankRow>(int place)> makeRow) {
  rows_.resize(static_cast<std::size_t>(count));
  content_->SetHeight(kRowHeight * static_cast<float>(count));
  content_->SetOffset({0, HeightOf(place), 0});

  std::vector<int> places(rows_.size());
  std::iota(places.begin(), places.end(), 1);
  std::ranges::stable_sort(places, {}, [place](int other) { return std::abs(other - place); });
  int made = 0;
  for (const int next : places) {
    const Ref<RankRow> row = At(next) = makeRow(next);
    row->SetNumber(next);
    UiRect& rect = *UiRect::Of(row->Host());
    rect.SetOffset({0, -kRowHeight * static_cast<float>(next - 1) - rect.Height() / 2, 0});
    if (++made % kRowsAFrame == 0) co_await EndOfFrame();
  }
}

float RankList::HeightOf(int place) const {
  const float window = UiRect::Of(scrollView_->Host())->Height();
  const float middle = kRowHeight * (static_cast<float>(place) - 0.5f);
  return std::clamp(middle - window / 2, 0.0f, std::max(content_->Height() - window, 0.0f));
}

Routine RankList::Climb(int last, int cur) {
  const TouchLock lock;
  scrollView_->SetEnabled(false);
  const Ref<RankRow> own = At(last);
  const float time = TimeFor(std::abs(last - cur));
  own->Host().SetSiblingIndex(content_->Host().ChildCount());
  Tween::Scale(own->Host(), Vector3(1.05f), kLiftTime);
  if (cur < last) own->ShowUp();
  co_await Seconds(kLiftTime);

  const auto move = [time](const RankRow& row, int places) {
    const float y = row.Host().Transform().LocalPosition().y - kRowHeight * static_cast<float>(places);
    return Tween::MoveLocalY(row.Host(), y, time);
  };
  move(*own, cur - last).Ease(Ease::QuartInOut);
  Tween::Value(own->Host(), static_cast<float>(last), static_cast<float>(cur), time, [own](float place) {
    if (own) own->SetNumber(static_cast<int>(std::lround(place)));
  }).Ease(Ease::QuartInOut);
  Tween::MoveOffset(content_->Host(), {0, HeightOf(cur), 0}, time).Ease(Ease::QuartInOut);
  const int step = cur < last ? 1 : -1;
  for (int place = last - step; place != cur - step; place -= step) {
    move(*At(place), step);
    At(place + step) = At(place);
  }
  At(cur) = own;
  co_await Seconds(time);

  Tween::Scale(own->Host(), Vector3(1), 0.06f);
  for (int place = std::min(last, cur); place <= std::max(last, cur); ++place) At(place)->SetNumber(place);
  scrollView_->SetEnabled(true);
}

}  // namespace Game
