#include <algorithm>
#include <set>
#include <sstream>

#include "engine/motion/AnimatorController.h"
#include "engine/motion/ClipPose.h"
#include "tests/content/ContentTest.h"

namespace engine {
namespace {

class MovesTest : public ContentTest {
 protected:
  // The doll for whom a file's motions are made.
  static std::string DollOf(std::string_view file) { return file.starts_with("player01") ? "boy" : "girl"; }

  static std::vector<std::string> MotionFiles() {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator("package/resources")) {
      const std::string name = entry.path().stem().stem().string();
      if (name.find("player") == 0 || name.find("viewer") == 0) files.push_back(name);
    }
    std::sort(files.begin(), files.end());
    return files;
  }
};

// Scenes ask for a motion by its name. It lies in the controller, or in a file that is named after it; "_b"
// marks the boy's version of a motion that both have.
TEST_F(MovesTest, AreAllThere) {
  constexpr const char* kNames = R"(
      com_standby com_pose01 com_pose02 com_pose03
      du_head du_jacket du_not_satisfied du_pants du_satisfied
      clinic_chiyao clinic_dazhen clinic_echometer clinic_icebag clinic_penwu clinic_shengli clinic_smile
      clinic_standby01 clinic_standby02 clinic_thermometer
      clinic_chiyao_b clinic_dazhen_b clinic_echometer_b clinic_icebag_b clinic_penwu_b clinic_shengli_b
      clinic_smile_b clinic_standby01_b clinic_standby02_b clinic_thermometer_b
      face_hi_b face_look_b face_no_b face_nod_b face_openeye_close_b=player01@face_openeye
      face_openeye_open_b=player01@face_openeye face_pain_b face_perfume_b face_see_b face_sing_b face_standby_b
      face_stop_b face_zhengmian_down_b=player01@face_zhengmian face_zhengmian_up_b=player01@face_zhengmian
      dance_01 dance_02 dance_03 dance_04 dance_05 dance_06 dance_07 dance_08 dance_09_01 dance_09_02 dance_10_01
      dance_10_02 dance_11_01 dance_11_02 dance_12_01 dance_12_02 dance_13_01 dance_13_02 dance_14_01 dance_14_02
      dance_15_01 dance_15_02 dance_16_01 dance_16_02
      dance_01_b dance_02_b dance_03_b dance_04_b dance_05_b dance_06_b dance_07_b dance_08_b dance_09_01_b
      dance_09_02_b dance_10_01_b dance_10_02_b dance_11_01_b dance_11_02_b dance_12_01_b dance_12_02_b
      dance_13_01_b dance_13_02_b dance_14_01_b dance_14_02_b dance_15_01_b dance_15_02_b dance_16_01_b dance_16_02_b
      dance_inter_01 dance_inter_01_b dance_end_single dance_end_double_l dance_end_double_r dance_end_single_b
      dance_end_double_l_b dance_end_double_r_b
      match_lose01 match_lose01_tao match_lose02 match_lose03 match_lose01_b match_win_standby_b match_win_001
      match_win_002 match_win_pose01 match_win_pose02 match_win_pose03 match_win_standby
      win_01_b win_02_b win_pose01_b win_pose02_b win_pose03_b win_standby_b
      match_provocation match_provocation01 match_provocation02 match_provocation03 match_provocation_b
      match_provocation01_b match_provocation02_b match_provocation03_b match_provocation04_b
      face_expression01 face_expression02 face_expression03 face_eyeblack_left_V01 face_eyeblack_right_V01
      face_happylook face_hi face_look face_no face_nod face_open_eye_V03_close=player@face_open_eye_V03
      face_open_eye_V03_open=player@face_open_eye_V03 face_pain face_perfume face_see face_sing face_standby
      face_stop face_zhengmian
      salon_mirror_01 salon_mirror_02 salon_smile salon_standby_01 salon_standby_02 salon_win
      photo_01_b photo_02_b photo_03_b photo_04_b dance_in01 dance_in02
      body_01=viewer@body_01 body_02=viewer@body_02 body_03=viewer@body_03 body_04=viewer@body_04
      body_05=viewer@body_05 body_06=viewer@body_06 dance_start=camera@dance_start
      du_bottom_b du_no_b du_ok_b du_shose_b du_standby_b du_top_b
      study_rotate study_leg study_jump study_hand study_rotate_b study_leg_b study_jump_b study_hand_b
      match_pose01 match_pose02 match_pose03 match_standby photo_dance photo_dance_b
      end01_01 end01_02 end01_03 end02_01 end02_02 end02_03 end01_position end02_position
      end01_01_b end01_02_b end01_03_b end02_01_b end02_02_b end02_03_b end01_position_b end02_position_b
      show_pose_b intro_in_b_b intro_say_b_b intro_say map_stand_b map_choose_b map_choose map_standby map_talk01
      clinic_ok clinic_ok_stand clinic_ok_b clinic_ok_stand_b)";
  const auto expect = [](const std::string& file, const std::string& name) {
    const auto clips = Resources::LoadAll<Clip>(file);
    EXPECT_TRUE(std::any_of(clips.begin(), clips.end(),
                            [&](const auto& clip) { return clip->Name() == name && clip->Length() > 0.5f; }))
        << name << " in " << file;
  };
  std::istringstream names(kNames);
  std::set<std::string> stageNames;
  int count = 1;
  for (std::string name; names >> name; ++count) {
    std::string file;
    if (const auto given = name.find('='); given != std::string::npos) {
      file = name.substr(given + 1);
      name.resize(given);
    }
    const bool isBoys = name.ends_with("_b");
    if (isBoys) name.resize(name.size() - 2);
    if (!file.starts_with("viewer@") && !file.starts_with("camera@")) stageNames.insert(name);
    expect(file.empty() ? (isBoys ? "player01@" : "player@") + name : file, name);
  }
  expect(" player01@show_standby", "show_standby");
  EXPECT_EQ(count, 214);

  // All but those of audience and camera are states of both dolls' controllers, too.
  for (const std::string path : {"Animator/character_base", "Animator/character_base_boy"}) {
    const auto controller = Resources::Load<AnimatorController>(path);
    ASSERT_TRUE(controller) << path;
    EXPECT_GE(controller->Find("play"), 0);
    EXPECT_TRUE(controller->Replaceable());
    for (const auto& state : controller->States()) EXPECT_TRUE(state.Clip()) << state.name;
    for (const std::string& name : stageNames) EXPECT_GE(controller->Find(name), 0) << path << ": " << name;
  }
}

// A foot that stands stays where it is; it may turn on its ball. Loops end as they begin.
TEST_F(MovesTest, KeepTheirFeetOnTheFloor) {
  const std::map<std::string, Ref<SceneObject>> dolls = {{"girl", Show("role/girl/player")},
                                                         {"boy", Show("role/boy/player01")}};
  constexpr float kStep = 1 / 15.0f;
  for (const std::string& file : MotionFiles()) {
    SceneObject& doll = *dolls.at(DollOf(file));
    const auto joint = [&](std::string_view name) {
      return Ref<Transform>(doll.FindNamed(name)->Transform());
    };
    const Ref<Transform> feet[] = {joint("Bip001 L Toe0"), joint("Bip001 R Toe0")};
    const Ref<Transform> ends[] = {feet[0], feet[1], joint("Bip001 L Hand"), joint("Bip001 R Hand"),
                                   joint("Bip001 Head")};
    for (const auto& clip : Resources::LoadAll<Clip>(file)) {
      ClipPose pose;
      Vector3 before[2] = {}, first[5];
      float worst = 0, when = 0;
      for (float time = 0; time <= clip->Length(); time += kStep) {
        pose.Write(doll, *clip, time);
        for (int side = 0; side < 2; ++side) {
          const Vector3 place = feet[side]->Position();
          constexpr float kStanding = 0.031f;
          EXPECT_GT(place.y, 0.02f) << clip->Name() << " sinks into the floor at " << time;
          const float way = glm::length(Vector2(place.x - before[side].x, place.z - before[side].z));
          if (time > 0 && place.y < kStanding && before[side].y < kStanding && way > worst)
            worst = way, when = time;
          before[side] = place;
        }
        if (time == 0)
          std::transform(std::begin(ends), std::end(ends), first, [](auto& end) { return end->Position(); });
      }
      EXPECT_LT(worst, 0.004f) << file << "/" << clip->Name() << " slides at " << when;
      if (!clip->Loops()) continue;
      pose.Write(doll, *clip, clip->Length());
      for (int i = 0; i < 5; ++i)
        EXPECT_LT(glm::distance(ends[i]->Position(), first[i]), 0.003f) << file << " " << i;
    }
  }
}

// Hands are exchanged as wholes: nobody is ever without one, or has two in one place.
TEST_F(MovesTest, ShowOneShapeOfEachHand) {
  const auto doll = Show("role/girl/player");
  const auto size = [&](const std::string& bone) {
    return doll->FindNamed(bone)->Transform().LocalScale().x;
  };
  std::set<std::string> seen;
  for (const std::string& file : MotionFiles()) {
    if (DollOf(file) != "girl") continue;
    for (const auto& clip : Resources::LoadAll<Clip>(file)) {
      ClipPose pose;
      for (float time = 0; time <= clip->Length(); time += 0.25f) {
        pose.Write(*doll, *clip, time);
        for (const std::string side : {"Bip001 L ", "Bip001 R "}) {
          const bool isOpen = size(side + "Open") > 0.5f, isFist = size(side + "Fist") > 0.5f,
                     isPointing = size(side + "Finger") > 0.5f;
          EXPECT_NE(isOpen, isFist) << clip->Name() << " at " << time;
          EXPECT_FALSE(isOpen && isPointing) << clip->Name() << " at " << time;
          seen.insert(isOpen ? "open" : isPointing ? "point" : "fist");
        }
      }
    }
  }
  EXPECT_EQ(seen.size(), 3u);
}

// A crew of three ends its dance from one point, in any mix of girls and boys.
TEST_F(MovesTest, LeaveRoomForEachOther) {
  for (const std::string dance : {"end01_0", "end02_0"}) {
    constexpr float kMiddle = 0.15f, kHeadAndFist = 0.28f;
    std::map<std::string, std::vector<Vector3>> places;  // of all who may dance a part
    std::vector<Vector3> fists;
    for (const std::string part : {"1", "2", "3"}) {
      for (const std::string who : {"player@", "player01@"}) {
        const auto doll = Show(who == "player@" ? "role/girl/player" : "role/boy/player01");
        const auto clip = Resources::Load<Clip>(who + dance + part);
        ASSERT_TRUE(clip);
        ClipPose().Write(*doll, *clip, clip->Length());
        places[part].push_back(doll->FindNamed("Bip001 Head")->Transform().Position());
        if (part != "1") continue;
        for (const char* hand : {"Bip001 L Hand", "Bip001 R Hand"})
          fists.push_back(doll->FindNamed(hand)->Transform().Position());
      }
    }
    // As the audience sees it: no fist of the leader ends in a friend's hair.
    for (const std::string part : {"2", "3"}) {
      for (const Vector3& head : places[part]) {
        for (const Vector3& fist : fists) {
          EXPECT_GT(glm::distance(Vector2(fist), Vector2(head) + Vector2(0, kMiddle)), kHeadAndFist)
              << dance << part;
        }
      }
    }
    for (const auto& [part, own] : places) {
      for (const auto& [other, theirs] : places) {
        for (const Vector3& a : own)
          for (const Vector3& b : theirs)
            if (part != other) EXPECT_GT(glm::distance(a, b), 0.35f) << dance << part << " and " << other;
      }
    }
  }
}

}  // namespace
}  // namespace engine
