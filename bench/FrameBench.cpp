// What a frame of each scene takes, counted: at its heaviest moment, with a player who has been everywhere.
#include <malloc.h>

#include <algorithm>
#include <cstdlib>
#include <new>

#include "bench/FrameCount.h"
#include "bench/Game.h"
#include "engine/core/Random.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Drawing.h"
#include "engine/view/Screen.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/ContestSignals.h"
#include "game/contest/GameRecordManage.h"
#include "game/progress/TutorialPosition.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"

namespace {

// Of the game's own thread: others decode pictures whenever they get to it.
thread_local long allocations = 0;

}  // namespace

void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
  std::free(memory);
}

namespace Game {
namespace {

constexpr double kMebibyte = 1 << 20;

// What a scene's frames are known to take at most. No machine and no day changes what they draw, so little
// more passes.
struct Known {
  double drawCalls, triangles, movedCorners;
  double screens;  // of pixels, on average
  double allocations;
  double shaders;         // that were made up to here: players wait for each
  double textures, heap;  // MiB
};
constexpr double kMore = 1.05, kMoreHeap = 1.1;  // threads keep more or less in theirs

// Of the whole process but for its textures, which a driver without a graphics card keeps there, too.
double Heap() {
  const struct mallinfo2 info = ::mallinfo2();
  const auto bytes = static_cast<double>(info.uordblks + info.hblkhd);
  return (bytes - static_cast<double>(Drawing::LastFrame().textureBytes)) / kMebibyte;
}

// Six times a second is enough to see whatever comes.
bool Step() {
  constexpr int kDrawn = 10;
  static int number = 0;
  const bool isDrawn = ++number % kDrawn == 0;
  Drawing::SetFrames(isDrawn);
  FrameLoop::Step();
  return isDrawn;
}

// The most that any frame takes in so many seconds.
Amounts Watch(int seconds, const Known& known) {
  constexpr int kWidth = 640, kHeight = 360;
  Screen::Simulate(kWidth, kHeight);
  // What stands still is drawn only while it is new.
  Drawing::SetFrames(true);
  for (int i = 0; i < 30; ++i) FrameLoop::Step();
  int drawCalls = 0, triangles = 0, corners = 0;
  std::size_t textures = 0;
  double pixels = 0;
  // Texts and lists that change take thousands now and then; what all frames need is their middle.
  std::vector<long> own;
  for (int i = 0; i < seconds * 60; ++i) {
    const long before = allocations;
    bool isDrawn = false;
    const double drawn = FrameCount::Pixels([&] { isDrawn = Step(); });
    if (!isDrawn) continue;
    pixels += drawn;
    own.push_back(allocations - before);
    const Drawing::Counts frame = Drawing::LastFrame();
    drawCalls = std::max(drawCalls, frame.drawCalls);
    triangles = std::max(triangles, frame.triangles);
    corners = std::max(corners, frame.movedCorners);
    // Until then the scene before this one may keep some.
    constexpr int kLeaveAfter = 280;
    if (i > kLeaveAfter) textures = std::max(textures, frame.textureBytes);
  }
  const auto middle = own.begin() + static_cast<std::ptrdiff_t>(own.size() / 2);
  std::nth_element(own.begin(), middle, own.end());
  const double heap = Heap();
  return {{"draw calls", static_cast<double>(drawCalls), kMore * known.drawCalls},
          {"triangles", static_cast<double>(triangles), kMore * known.triangles},
          {"moved corners", static_cast<double>(corners), kMore * known.movedCorners},
          {"screens of pixels", pixels / (kWidth * kHeight) / static_cast<double>(own.size()),
           kMore * known.screens},
          {"allocations", static_cast<double>(*middle), kMore * known.allocations},
          {"shaders", FrameCount::Shaders(), kMore * known.shaders},
          {"MiB of textures", static_cast<double>(textures) / kMebibyte, kMore * known.textures},
          {"MiB beside them", heap, kMoreHeap * known.heap}};
}

bool Enter(MivoSceneID id) {
  const auto old = SceneObject::Create("Old scene");
  MivoMainController::EnterScene(id);
  for (int i = 0; i < 2000 && (old || MivoMainController::SceneSwitchControl()); ++i) Step();
  return !old && !MivoMainController::SceneSwitchControl();
}

// Up to that scene, with full crews. False when it does not open.
bool StartIn(MivoSceneID id) {
  Random::Simulate(1);
  if (!StartGame()) return false;
  const auto global = MivoRoot::GetInstance<GameGlobalData>();
  for (const auto& [side, dancer] : {std::pair(TeamPosition::Left, 1), std::pair(TeamPosition::Right, 4)})
    global->gameRoleStateModel()->TeamData()->SetIndex(side, true, dancer);
  SetPosition(*global->recordStateModel(), TutorialPosition::LaterBattles);
  global->recordStateModel()->SetHintMap(true);
  global->recordStateModel()->SetHintDU(true);
  global->recordStateModel()->SetHintBattle(true);
  global->recordStateModel()->SetShowCompleteTimes(5);
  // Clothes glow to help after a loss: dress-up is measured with the most that it shows.
  global->recordStateModel()->SetLastContestWin(id != MivoSceneID::DressUp);
  return id == MivoSceneID::CoverPage || Enter(id);
}

Counted Scene(const std::string& name, MivoSceneID id, const Known& known, int seconds = 5) {
  return {name, [=] { return StartIn(id) ? Watch(seconds, known) : Amounts(); }};
}

const Counted scenes[] = {
    Scene("in cover", MivoSceneID::CoverPage, {32, 11443, 5826, 1.23, 20, 6, 24, 31}),
    // Until both crews are there and their speaker is, too.
    Scene("in intro", MivoSceneID::Intro, {102, 32729, 22880, 3.62, 18, 10, 47, 50}, 20),
    Scene("in map", MivoSceneID::Map, {66, 9462, 4914, 1.34, 25, 8, 34, 37}),
    Scene("in dress-up", MivoSceneID::DressUp, {66, 6806, 3306, 2, 23, 8, 31, 36}),
    Scene("in studio", MivoSceneID::DanceStudio, {85, 18124, 5596, 2.81, 23, 10, 35, 42}),
    Scene("in makeup", MivoSceneID::Makeup, {75, 10942, 2552, 3.61, 23, 9, 43, 45}),
    Scene("in spa", MivoSceneID::Spa, {50, 16237, 2624, 2.84, 20, 10, 42, 57}),
    Scene("in clinic", MivoSceneID::Clinic, {49, 23492, 6315, 2.38, 21, 9, 41, 42}),
    Scene("in photo", MivoSceneID::Photo, {29, 12878, 6969, 0.9, 20, 8, 37, 35}),
    Scene("in team club", MivoSceneID::TeamClub, {51, 18487, 9392, 2.1, 20, 8, 34, 46}),
};

// From the card that shows both leaders to the end of the show.
const Counted battle("in battle", [] {
  if (!StartIn(MivoSceneID::Contest)) return Amounts();
  const auto data = MivoRoot::GetInstance<ContestData>();
  for (const auto& move :
       MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4)) {
    data->AddSelectSkill(move);
  }
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::PlayDance);
  return Watch(30, {111, 29288, 16616, 3.6, 30, 10, 51, 56});
});

std::shared_ptr<GameCharacterVideoData> Leader(RoleGender gender) {
  const auto leader = std::make_shared<GameCharacterVideoData>();
  leader->challengeData = std::make_shared<GameChallengerData>();
  leader->challengeData->roleGender = gender;
  return leader;
}

std::shared_ptr<GameSceneVideoData> Dance() {
  const auto dance = std::make_shared<GameSceneVideoData>();
  dance->m_CurPlayerSkillData =
      MivoRoot::GetInstance<ContestGlobalData>()->GetRandomAnimData(RoleGender::Female, 4);
  return dance;
}

const Counted replay("in replay", [] {
  if (!StartIn(MivoSceneID::Map)) return Amounts();
  const auto record = std::make_shared<GameVideoData>();
  record->LocationType = EChallengeLocationType::Street;
  record->m_CurCharacterData = Leader(RoleGender::Female);
  record->OpponentCharacterData = Leader(RoleGender::Male);
  record->m_CurSceneData = Dance();
  record->OpponentSceneData = Dance();
  const TeamData team;
  const auto friends = team.GetRoleDatas(true);
  record->MyTeamRoleDatas = {friends[0], friends[1]};
  record->OpponentTeamRoleDatas = {friends[2], friends[0]};
  Scenes::FindComponent<GameRecordManage>()->ShowVideo(record);
  return Watch(30, {108, 31067, 19821, 3.63, 14, 10, 46, 55});
});

// What thirty changes of scenes leave behind.
const Counted changes("30 changes", [] {
  if (!StartIn(MivoSceneID::Map)) return Amounts();
  for (int i = 0; i < 10; ++i) {
    for (const MivoSceneID id : {MivoSceneID::DressUp, MivoSceneID::DanceStudio, MivoSceneID::Map}) {
      if (!Enter(id)) return Amounts();
    }
  }
  const double heap = Heap();
  return Amounts{{"MiB beside textures", heap, 53}};
});

// From the map to the studio and back, each from the touch to the open curtain.
const Figure change("change", 1, [](benchmark::State& state) {
  const bool isReady = StartGame() && EnterScene(MivoSceneID::Map, "Map");
  for (auto _ : state) {
    if (!isReady || !EnterScene(MivoSceneID::DanceStudio, "DanceStudio") ||
        !EnterScene(MivoSceneID::Map, "Map")) {
      return state.SkipWithError("a scene does not open");
    }
  }
});

}  // namespace
}  // namespace Game
