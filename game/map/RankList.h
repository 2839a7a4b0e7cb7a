// A ranking in a scroll view. When the player has climbed, the own row moves to its new place before their
// eyes.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"
#include "game/Game.h"
#include "scenes-ui/GameView.h"

namespace Game {

class RankRow : public GameView {
 public:
  // The first three get a medal.
  void SetNumber(int place);
  // The player's, as it begins to climb.
  virtual void ShowUp() {}
  void Members(MemberList& list) override;

 protected:
  // Its picture.
  virtual std::string MedalOf(int place) const = 0;

  Ref<SceneObject> mine_;  // lies behind the player's row

 private:
  Ref<SceneObject> ownPlace_;  // lies behind the player's number
  Ref<Image> rankIcon_;
  Ref<Label> rankText_;
};

class RankList : public Component {
 public:
  // Below it come the rows.
  const Ref<UiRect>& Content() const { return content_; }
  bool IsEmpty() const { return rows_.empty(); }
  // Makes so many rows, which takes some frames. This place stands in the middle, and those in sight come
  // first.
  Routine Fill(int count, int place, std::function<Ref<RankRow>(int place)> makeRow);
  // Takes the row from one place to another.
  Routine Climb(int last, int cur);

  void Members(MemberList& list) override;

 private:
  // Of the content, when a place stands in the middle of the window.
  float HeightOf(int place) const;
  Ref<RankRow>& At(int place) { return rows_[static_cast<std::size_t>(place - 1)]; }

  Ref<ScrollView> scrollView_;
  Ref<UiRect> content_;
  std::vector<Ref<RankRow>> rows_;  // by place
};

}  // namespace Game
