// What the tools of the spa share: where on a face there is something to do, and how far it is done. Places
// are points of the head's texture, from (0, 0) in its lower left corner to (1, 1).
//
// There is one for the whole run. Each visit, and some steps, put back what they rely on.
#pragma once

#include <vector>

#include "characters/AnimationConfig.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "game/activities/spa/SpaCategory.h"

namespace Game {

class SpaCharacterControl;
class SpaParticleControl;

using SpaPoints = std::vector<Vector2>;

// What the tip of a tool touches: all of its way since the last frame, however quick the finger is.
struct SpaTouch {
  Vector2 from{0}, to{0};

  bool Reaches(Vector2 place, float distance) const;
};

// Places that are treated one by one.
class SpaItemData {
 public:
  explicit SpaItemData(SpaPoints points) : m_PosData(std::move(points)) {}

  SpaPoints m_PosData;
  std::vector<int> m_FinishedData;  // the indexes of those that are done

  bool IsFinished(int index) const;
  void AddFinished(int index);
  bool IsAllFinished() const { return m_FinishedData.size() == m_PosData.size(); }
  void Clear() { m_FinishedData.clear(); }
};

class SpaData {
 public:
  static SpaData& Instance();
  // Of the present visit.
  static const Ref<SpaCharacterControl>& CharacterControl() { return Instance().m_CharacterControl; }
  static const Ref<SpaParticleControl>& Particle() { return Instance().m_Particle; }

  static std::vector<SpaCategory> GetCategory();

  // Before cleanser and mask: all of the face is to be covered and rinsed again.
  void InitCleanserData();
  // Both eyes are free for a slice.
  void InitMaskData();

  // ---- Of a girl or a boy

  const SpaPoints& PimplePosition(bool isGirl) const { return isGirl ? m_PimplePos : m_PimplePos_boy; }
  SpaItemData& PouchPosition(bool isGirl) { return isGirl ? m_PouchData : m_PouchData_boy; }
  SpaItemData& ConcealerPosition(bool isGirl) { return isGirl ? m_ConcealerData : m_ConcealerData_boy; }
  // What cleanser or mask has yet to cover, and what the water has yet to rinse.
  SpaPoints& PaintPositionList(bool isGirl) { return isGirl ? PaintPosList : boy_PaintPosList; }
  SpaPoints& NozzlePosition(bool isGirl) { return isGirl ? NozzlePos : boy_NozzlePos; }
  bool IsCleaserFinished(bool isGirl) { return PaintPositionList(isGirl).empty(); }

  // What a needle makes a face do.
  std::vector<KvAnimation> PaintZhenAnimationDatas() const { return {CA_Face_Pain, CA_Spa_CloseEyes}; }
  std::vector<KvAnimation> PaintZhenAnimationDatas_boy() const {
    return {CA_Face_Pain_boy, CA_Spa_CloseEyes_boy};
  }

  // ---- Places for slices of cucumber, in units of the interface. Taking one when there is none gives the
  // origin, after an error.

  Vector3 GetCucumberPos();
  Vector3 GetCucumberNearPos(Vector3 position);
  // A slice has taken one; both are taken.
  bool InCucumberState() const { return m_CucumberPos.size() != 2; }
  bool InCucumberFinished() const { return m_CucumberPos.empty(); }

  Ref<SpaCharacterControl> m_CharacterControl;
  Ref<SpaParticleControl> m_Particle;

  const KvAnimation CA_Spa_CloseEyes = AnimationConfig::FACE_OPEN_EYE_V03_CLOSE,
                    CA_Spa_OpenEyes = AnimationConfig::FACE_OPEN_EYE_V03_OPEN,
                    CA_Face_Pain = AnimationConfig::FACE_PAIN,
                    CA_Face_Perfume = AnimationConfig::FACE_PERFUME;
  const KvAnimation CA_Spa_CloseEyes_boy = AnimationConfig::FACE_OPENEYE_CLOSE_B,
                    CA_Spa_OpenEyes_boy = AnimationConfig::FACE_OPENEYE_OPEN_B,
                    CA_Face_Pain_boy = AnimationConfig::FACE_PAIN_B,
                    CA_Face_Perfume_boy = AnimationConfig::FACE_PERFUME_B;

  // The player may turn the character.
  bool canDrag = true;
  // A slice is in the player's hand or on the face.
  bool isPasteMask = false;

  const SpaPoints m_PimplePos, m_PimplePos_boy;
  SpaItemData m_PouchData, m_PouchData_boy;
  SpaItemData m_ConcealerData, m_ConcealerData_boy;
  SpaPoints PaintPosList, boy_PaintPosList, NozzlePos, boy_NozzlePos;
  std::vector<Vector3> m_CucumberPos;

 private:
  SpaData();
};

}  // namespace Game
