#include "game/activities/spa/SpaData.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/Log.h"
#include "game/progress/GameGlobalData.h"

namespace Game {
namespace {

const SpaPoints kGirlFace = {{0.6699755f, 0.2137244f}, {0.454484f, 0.2014213f},  {0.7742913f, 0.2967f},
                             {0.5555422f, 0.3728214f}, {0.3655397f, 0.3154756f}, {0.6601384f, 0.5848465f},
                             {0.4550103f, 0.5841321f}, {0.5609996f, 0.5766369f}};
const SpaPoints kBoyFace = {{0.25195312f, 0.56640625f}, {0.29882812f, 0.7519531f}, {0.34179688f, 0.6074219f},
                            {0.45117188f, 0.7949219f},  {0.453125f, 0.7109375f},   {0.45507812f, 0.625f},
                            {0.60546875f, 0.7519531f},  {0.5625f, 0.609375f},      {0.65625f, 0.56640625f}};

}  // namespace

bool SpaTouch::Reaches(Vector2 place, float distance) const {
  const Vector2 way = to - from;
  const float length = glm::dot(way, way);
  const float part = length > 0 ? std::clamp(glm::dot(place - from, way) / length, 0.0f, 1.0f) : 0;
  return glm::distance(place, from + way * part) < distance;
}

// ---- SpaItemData

bool SpaItemData::IsFinished(int index) const {
  return std::ranges::count(m_FinishedData, index) > 0;
}

void SpaItemData::AddFinished(int index) {
  if (!IsFinished(index)) m_FinishedData.push_back(index);
}

// ---- SpaData

SpaData::SpaData()
    : m_PimplePos{{0.5185547f, 0.56640625f},  {0.5957031f, 0.54785156f},  {0.578125f, 0.4638672f},
                  {0.38378906f, 0.31347656f}, {0.42773438f, 0.23535156f}, {0.67089844f, 0.328125f},
                  {0.7470703f, 0.28710938f}},
      m_PimplePos_boy{{0.36914062f, 0.76171875f}, {0.5527344f, 0.7832031f},  {0.28710938f, 0.5996094f},
                      {0.33398438f, 0.60546875f}, {0.55859375f, 0.5839844f}, {0.609375f, 0.5957031f}},
      m_PouchData({{0.3468242f, 0.3852028f}, {0.7602941f, 0.3814975f}}),
      m_PouchData_boy({{0.29882812f, 0.6230469f}, {0.6035156f, 0.6230469f}}),
      m_ConcealerData({{0.3425685f, 0.3210215f},
                       {0.4691529f, 0.3506197f},
                       {0.6687119f, 0.3404155f},
                       {0.7533531f, 0.3210792f}}),
      m_ConcealerData_boy({{0.30078125f, 0.578125f},
                           {0.35351562f, 0.59375f},
                           {0.5449219f, 0.59375f},
                           {0.5996094f, 0.578125f}}) {}

SpaData& SpaData::Instance() {
  static SpaData data;
  return data;
}

std::vector<SpaCategory> SpaData::GetCategory() {
  using enum SpaCategory;
  return {Cleanser, Mask, Pimple, Nosestrip, Steam, Pouch, Concealer, Perfume};
}

void SpaData::InitCleanserData() {
  PaintPosList = NozzlePos = kGirlFace;
  boy_PaintPosList = boy_NozzlePos = kBoyFace;
}

void SpaData::InitMaskData() {
  const bool isWide = GameGlobalData::IsIphoneX();
  const float height = isWide ? 330 : 344;
  m_CucumberPos = {{-185, height, 0}, {isWide ? -363 : -373, height, 0}};
}

Vector3 SpaData::GetCucumberPos() {
  return GetCucumberNearPos(m_CucumberPos.empty() ? Vector3(0) : m_CucumberPos.front());
}

Vector3 SpaData::GetCucumberNearPos(Vector3 position) {
  const auto nearest = std::ranges::min_element(
      m_CucumberPos, {}, [&](Vector3 place) { return glm::distance(place, position); });
  if (nearest == m_CucumberPos.end()) {
    Log::Error(" GetCucumberPos null");
    return Vector3(0);
  }
  const Vector3 place = *nearest;
  m_CucumberPos.erase(nearest);
  return place;
}

}  // namespace Game
