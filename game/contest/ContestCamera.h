// The camera of a battle. Where it stands while the stage is designed, moves are chosen, fans decide and the
// last picture is seen, is written in the battle's scene, at "Main Camera". For the show between them it
// rides on rigs: see DancePerformance.
#pragma once

#include <optional>

#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/view/Camera.h"
#include "game/contest/ContestData.h"
#include "game/Game.h"

namespace Game {

class ContestCamera : public Component {
 public:
  struct View {
    Vector3 position{0}, angles{0};
    float fieldOfView = 50;
    // On a narrow screen the camera takes in more, so that nothing is cut that a usual one shows. The
    // interface hides as much of both: so many units of their width.
    bool keepsWidth = false;
    float covered = 0;
    // So far beside the middle of the screen is that of the stage, or lists would hide it.
    float aside = 0;
    // Half the width that has to be seen, to its distance.
    float spread = 0;
    // Crews come together where the screen is narrow, so that the camera can come nearer.
    bool showsCrews = false;

    void Members(MemberList& list);
  };

  // The part of the stage that the player changes.
  void ShowPart(ContestCategory part, bool isDay);
  void GoToPart(ContestCategory part, bool isDay);
  // The crew that tries its moves. The camera stays in front of these hips, or so far beside them.
  void ShowMoves(const Ref<Transform>& hips, float aside);
  // Rigs lead from here on.
  void ShowDance();
  // So far to the left of the middle the player's crew dances, as a part of the screen's width, or the
  // effects to choose from would hide a friend.
  float DancersAside() const;
  // Both crews before the audience.
  void ShowCrews();
  // So far from the middle they stand then, on the screen as it is now; none while it shows something else.
  std::optional<float> CrewsAside() const;
  // The last picture: the player's crew, which stands there and is so wide, as the winner.
  void GoToWinners(Vector3 place, float width);
  // The last picture after a loss: both crews side by side, with their middle there.
  void GoToBothCrews(Vector3 middle, float width);
  void GoToPodium(float seconds);
  // Between these; what it looked at stays.
  void Rest();

  static constexpr float kLastTime = 0.8f;

  void OnCreated() override;
  void OnLateFrame() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 private:
  const View& PartView(ContestCategory part, bool isDay) const;
  void Show(const View& view);
  void GoTo(const View& view, float seconds, Ease ease);
  void GoToLast(View view, Vector3 middle, float width);

  Ref<Camera> camera_;
  std::optional<View> shown_;  // none while rigs lead
  Ref<Transform> followed_;
  float followedAside_ = 0;

  View speakers_, wallByDay_, wallByNight_, floor_, music_, moves_, dance_, crews_, podium_;
  View lastWon_, lastLost_;  // from what they show
};

}  // namespace Game
