// Where the player dresses the stage: a wall, loudspeakers, a floor and the music, each chosen from a list
// beside the stage. What is chosen lies in ContestData. It also plays the stage's music for the rest of the
// battle.
#pragma once

#include <map>
#include <vector>

#include "game/contest/ContestData.h"
#include "game/contest/GameMusicControl.h"
#include "studio/MivoScrollControl.h"

namespace Game {

class ContestCategoryButton;
class ContestItemButton;

class ContestDesignStageControl : public GameView {
 public:
  // Another kind of things was chosen.
  Callback<Ref<ContestCategoryButton>> OnSelectCategory;

  // ---- The stage's music

  void PlayRecordMusic();
  void StopMusic();
  void PauseMusic(bool pause);
  // Plays another one. The player's choice stays.
  void UpdateMusic(int index);

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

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

  void OnPlayMusicSuccess();
  void PartyStepCommond(ContestStep step);
  void ShowUI();
  void HideUI();

  Inject<ContestStepControlSignal> stepSignal{this};
  Inject<ContestData> contestData{this};
  Inject<MusicManager> musicManager{this};
  Inject<MusicSuccessPlaySignal> successPlaySignal{this};
  Inject<AppleMusicSoundSignal> appleMusicSoundControl{this};

  Ref<MivoScrollControl> m_ScrollCategory, m_ScrollItem;
  Ref<Transform> m_SceneRoot;
  Ref<SceneObject> homeButton, nextStepButton, designStageMainUIPanel, _musicButton;
  Ref<ContestItemButton> appleMusicButton;  // stands for the player's own song; may be missing

  std::map<ContestCategory, Ref<SceneObject>> parts_;  // that stand now
  // The picked item of each kind, in the order in which battle records have them.
  std::vector<std::pair<ContestCategory, int>> m_PartyDict;
  Ref<ContestCategoryButton> m_SelectedCategoryButton;
  Ref<ContestItemButton> m_SelectedItemButton;
  bool haveShowNextButton = false;
  bool haveInit = false;
};

}  // namespace Game
