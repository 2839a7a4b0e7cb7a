// Where the player dresses the stage: a wall, loudspeakers, a floor and the music, each chosen from a list
// beside the stage. What is chosen lies in ContestData. It also plays the stage's music for the rest of the
// battle.
#pragma once

#include <map>
#include <vector>

#include "game/contest/ContestData.h"
#include "game/contest/GameMusicControl.h"
#include "game/tutorial/RestGuide.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Game {

class ContestCategoryButton;
class ContestItemButton;

class ContestDesignStageControl : public GameView {
 public:
  // Another kind of things was chosen.
  Callback<Ref<ContestCategoryButton>> OnSelectCategory;
  // A part of the stage was replaced.
  Callback<ContestCategory> OnPick;

  // The picked item of each kind, in the order in which battle records have them.
  const std::vector<std::pair<ContestCategory, int>>& PartyDict() const { return partyDict_; }

  // ---- The stage's music

  void PlayRecordMusic();
  void StopMusic();
  // Within a second.
  void FadeMusic();
  void PauseMusic(bool pause);
  // Plays another one. The player's choice stays.
  void UpdateMusic(int index);

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void InitScene();
  void SetScene(ContestCategory category, int index);
  void Replace(ContestCategory category, const std::string& path);
  void SaveSceneData();
  int& Picked(ContestCategory category);

  void InitCategories();
  void OnCategoryClick(Ref<ContestCategoryButton> button);
  void LoadItems();
  void OnItemClick(Ref<ContestItemButton> button);
  void SelectItem(const Ref<ContestItemButton>& button);
  void RevealNextButton();
  void PointAtItem(KvGuideManager& guide) const;

  void OnPlayMusicSuccess();
  void PartyStepCommond(ContestStep step);
  void ShowUI();
  void HideUI();

  Inject<ContestStepControlSignal> stepSignal_{this};
  Inject<ContestData> contestData_{this};
  Inject<MusicManager> musicManager_{this};
  Inject<MusicSuccessPlaySignal> successPlaySignal_{this};
  Inject<AppleMusicSoundSignal> appleMusicSoundControl_{this};

  Ref<MivoScrollControl> scrollCategory_, scrollItem_;
  Ref<Transform> sceneRoot_;
  Ref<SceneObject> spotlights_;  // meet where the dancers will stand
  Ref<SceneObject> glow_;        // wanders over the floor until the first tap
  Ref<SceneObject> homeButton_, nextStepButton_, designStageMainUIPanel_, musicButton_;
  Ref<ContestItemButton> appleMusicButton_;  // stands for the player's own song; may be missing

  std::map<ContestCategory, Ref<SceneObject>> parts_;  // that stand now
  std::vector<std::pair<ContestCategory, int>> partyDict_;
  Ref<ContestCategoryButton> selectedCategoryButton_;
  Ref<ContestItemButton> selectedItemButton_;
  RestGuide restGuide_{6};
  bool isLit_ = true;  // by the spotlights, while the stage is dressed
  bool haveShowNextButton_ = false;
  bool haveInit_ = false;
};

}  // namespace Game
