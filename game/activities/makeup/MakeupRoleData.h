// Which item is chosen in each category that holds only one: the lists mark it. The player's record is read
// into it whenever the scene opens.
#pragma once

#include <map>

#include "characters/MivoMakeupData.h"
#include "engine/core/Object.h"
#include "game/Game.h"

namespace Game {

class MakeupRoleData : public Object {
 public:
  // Eyes, brows, skin and hair always have a colour: the first one until another is chosen.
  MakeupRoleData();

  // Other categories, such as clothes, are ignored.
  void SetData(MivoMakeupCategory category, int index);
  void SetData(const MivoMakeupItemData& item) { SetData(item.Category, item.m_Index); }
  void Remove(MivoMakeupCategory category) { saved_.erase(category); }
  // What is painted.
  void RemoveAll();
  bool ContainsData(MivoMakeupCategory category, int index) const;
  bool ContainsData(const MivoMakeupItemData* item) const {
    return item && ContainsData(item->Category, item->m_Index);
  }
  // -1 when nothing is chosen.
  int GetTextureIndex(MivoMakeupCategory category) const;

 private:
  std::map<MivoMakeupCategory, int> saved_;
};

}  // namespace Game
