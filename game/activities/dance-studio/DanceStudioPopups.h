// Popups for dance studios that want more than a training: a choice before it, and its stars after it. Each
// works wherever a template places it with its key; what comes of it is the studio's business.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Ease.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/view/Particles.h"
#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

// Easy, normal or difficult: the choices slide in one after another, and out again once one is tapped. The
// training then begins anew.
class GameDanceStudioSelectDifficultPopup : public MivoGenericPopupBase {
 public:
  static constexpr char Key[] = "DanceStudioSelectDifficult";

  void ShowPopup() override;
  void CloseBtnClick() override;
  void Members(MemberList& list) override;

 protected:
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  Routine Slide(float y, Ease ease);
  Routine Hide();

  std::vector<Ref<SceneObject>> difficlutObjs_;
  bool isHiding_ = false;
};

// Counts out the stars that the training has earned. It leads back to the map.
class GameDanceStudioResultPopup : public MivoGenericPopupBase {
 public:
  static constexpr char Key[] = "DanceStudioResult";

  void Members(MemberList& list) override;

 protected:
  void Init() override;
  void OnShowFinished() override { Run(ShowResult()); }

 private:
  Routine ShowResult();
  void FlyToTitle(const SceneObject& star) const;

  Inject<GameDanceStudioData> danceStudioData_{this};

  std::vector<Ref<SceneObject>> stars_;  // each with its particles below it
  Ref<Label> titleTxt_;
  Ref<SceneObject> vBtnObj_;          // the way out
  Ref<Particles> fireworks_;          // for all three stars
  std::shared_ptr<Template> xpStar_;  // what flies to the title from each star
};

}  // namespace Game
