// The sounds that code and scenes name by number. The game's audio table says which clips belong to each.
#pragma once

#include <boost/describe/enum.hpp>

enum class MivoAudioID {
  None = 0,
  Nail_01 = 100,
  Nail_02 = 101,
  Button_Click_01 = 1001,
  Button_Click_02 = 1002,
  Button_Click_03 = 1003,
  Button_Click_04 = 1004,
  Button_Click_05 = 1005,
  Button_Click_06 = 1006,
  Button_Click_07 = 1007,
  Button_Click_15 = 1015,
  Button_Click_16 = 1016,
  Button_Click_19 = 1019,
  Button_Click_20 = 1020,
  Button_Click_21 = 1021,
  Button_Back = 1030,
  Button_Complete = 1031,
  DanceStudio_GYM_Star_A = 1500,
  DanceStudio_GYM_Star_B = 1501,
  DanceStudio_GYM_Star_C = 1502,
  DanceStudio_ButtonHand = 1503,
  DanceStudio_ButtonFoot = 1504,
  DanceStudio_ButtonJump = 1505,
  DanceStudio_ButtonRotate = 1506,
  DanceStudio_ButtonMiss = 1507,
  DanceStudio_GO = 1508,
  DanceStudio_Miss = 1509,
  bgm_activites_music = 3001,
  bgm_cover_map_music = 3002,
  gbm_dressupandspa_music = 3003
};
BOOST_DESCRIBE_ENUM(MivoAudioID, None, Nail_01, Nail_02, Button_Click_01, Button_Click_02, Button_Click_03,
                    Button_Click_04, Button_Click_05, Button_Click_06, Button_Click_07, Button_Click_15,
                    Button_Click_16, Button_Click_19, Button_Click_20, Button_Click_21, Button_Back,
                    Button_Complete, DanceStudio_GYM_Star_A, DanceStudio_GYM_Star_B, DanceStudio_GYM_Star_C,
                    DanceStudio_ButtonHand, DanceStudio_ButtonFoot, DanceStudio_ButtonJump,
                    DanceStudio_ButtonRotate, DanceStudio_ButtonMiss, DanceStudio_GO, DanceStudio_Miss,
                    bgm_activites_music, bgm_cover_map_music, gbm_dressupandspa_music)
