#include "game/progress/GameAudioData.h"

namespace Game {
namespace {

struct Sound {
  MivoAudioID id;
  const char* clip;
};

const Sound kSounds[] = {
    {MivoAudioID::Button_Click_01, "sound_effect/button_click_01"},
    {MivoAudioID::Button_Click_02, "sound_effect/button_click_02"},
    {MivoAudioID::Button_Click_03, "sound_effect/button_click_03"},
    {MivoAudioID::Button_Click_04, "sound_effect/button_click_04"},
    {MivoAudioID::Button_Click_05, "sound_effect/button_click_05"},
    {MivoAudioID::Button_Click_06, "sound_effect/button_click_06"},
    {MivoAudioID::Button_Click_07, "sound_effect/button_click_07"},
    {MivoAudioID::Button_Click_15, "sound_effect/button_click_15"},
    {MivoAudioID::Button_Click_16, "sound_effect/button_click_16"},
    {MivoAudioID::Button_Click_19, "sound_effect/button_click_19"},
    {MivoAudioID::Button_Click_20, "sound_effect/button_click_20"},
    {MivoAudioID::Button_Click_21, "sound_effect/button_click_21"},
    {MivoAudioID::Button_Back, "sound_effect/click_back"},
    {MivoAudioID::Button_Complete, "sound_effect/click_back"},
    {MivoAudioID::bgm_activites_music, "bgm/groove_rivals_2_activities_music"},
    {MivoAudioID::bgm_cover_map_music, "bgm/groove_rivals_2_map_music"},
    {MivoAudioID::gbm_dressupandspa_music, "bgm/step_academy_music_dressup_and_spa"},
    {MivoAudioID::DanceStudio_GYM_Star_A, "sound_effect/gym_04_star_a"},
    {MivoAudioID::DanceStudio_GYM_Star_B, "sound_effect/gym_05_star_b"},
    {MivoAudioID::DanceStudio_GYM_Star_C, "sound_effect/gym_06_star_c"},
    {MivoAudioID::DanceStudio_ButtonHand, "sound_effect/studio_01_hand"},
    {MivoAudioID::DanceStudio_ButtonFoot, "sound_effect/studio_02_foot"},
    {MivoAudioID::DanceStudio_ButtonJump, "sound_effect/studio_03_jump"},
    {MivoAudioID::DanceStudio_ButtonRotate, "sound_effect/studio_04_rotate"},
    {MivoAudioID::DanceStudio_ButtonMiss, "sound_effect/studio_07_miss"},
    {MivoAudioID::DanceStudio_GO, "sound_effect/studio_05_go"},
    {MivoAudioID::DanceStudio_Miss, "sound_effect/contest_miss"},
    {MivoAudioID::Nail_01, "sound_effect/nail_01"},
    {MivoAudioID::Nail_02, "sound_effect/nail_02"},
};

}  // namespace

void GameAudioData::InitAudioDatas() {
  for (const Sound& sound : kSounds) AddAudioData(sound.id, {sound.clip});
}

MivoAudioID GameAudioData::GetSceneBgMusicID(MivoSceneID scene) {
  switch (scene) {
    case MivoSceneID::CoverPage:
    case MivoSceneID::Map:
      return MivoAudioID::bgm_cover_map_music;
    case MivoSceneID::DressUp:
    case MivoSceneID::Spa:
      return MivoAudioID::gbm_dressupandspa_music;
    default:
      return MivoAudioID::bgm_activites_music;
  }
}

}  // namespace Game
