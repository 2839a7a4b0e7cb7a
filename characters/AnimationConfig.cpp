#include "characters/AnimationConfig.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/core/Text.h"

namespace Tamsel {
namespace {

// Folders that are not called after their clip.
struct Folder {
  std::string_view row, path;
};
constexpr Folder kFolders[] = {
    {"FACE_OPENEYE_CLOSE_B", "player01@face_openeye"},
    {"FACE_OPENEYE_OPEN_B", "player01@face_openeye"},
    {"FACE_ZHENGMIAN_DOWN_B", "player01@face_zhengmian"},
    {"FACE_ZHENGMIAN_UP_B", "player01@face_zhengmian"},
    {"FACE_OPEN_EYE_V03_CLOSE", "player@face_open_eye_V03"},
    {"FACE_OPEN_EYE_V03_OPEN", "player@face_open_eye_V03"},
    {"DANCE_START", "camera@dance_start"},
    {"SHOW_STANDBY_B", " player01@show_standby"},
};

constexpr std::string_view kLoops[] = {"COM_STANDBY", "DU_STANDBY_B",    "MAP_STAND_B",      "MAP_CHOOSE_B",
                                       "WAIT_01",     "WAIT_02",         "WAIT_03",          "WAIT_04",
                                       "MAP_CHOOSE",  "CLINIC_OK_STAND", "CLINIC_OK_STAND_B"};

}  // namespace

KvAnimation AnimationConfig::Row(const char* name) {
  const std::string_view row = name;
  const bool isBoy = row.ends_with("_B");
  // Two marks of a version in the middle of a name are written large.
  const std::string clip = Replace(Lower(isBoy ? row.substr(0, row.size() - 2) : row), "_v0", "_V0");

  std::string folder = (isBoy ? "player01@" : row.starts_with("BODY_") ? "viewer@" : "player@") + clip;
  const auto* other = std::ranges::find(kFolders, row, &Folder::row);
  if (other != std::end(kFolders)) folder = other->path;

  const bool loops = std::ranges::count(kLoops, row) > 0;
  return std::make_shared<KvAnimationData>(clip, "", loops ? KvWrapMode::Loop : KvWrapMode::Once, 0.0f,
                                           folder);
}

const KvAnimation& AnimationConfig::Waiting(int place) {
  const KvAnimation* ways[] = {&WAIT_01, &WAIT_02, &WAIT_03, &WAIT_04};
  return *ways[place % std::size(ways)];
}

}  // namespace Tamsel
