// The makeup of this game, for girls and for boys. One for the whole run; nothing in it ever changes.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "characters/MivoMakeupData.h"
#include "engine/injection/Inject.h"
#include "game/Game.h"
#include "studio/objects/KvTool.h"
#include "studio/records/MivoLockableItem.h"

namespace Game {

// How the mark of the chosen item lies on its button.
struct MakeupItemBGInfo {
  Vector2 size{0}, position{0};
  Vector2 lockstatePostion{0, 28};  // of the button's lock badge
  bool init = false;                // off: the button stays as its template has it
};

class GameMakeupData : public Injectable, public IMivoMakeupData {
 public:
  GameMakeupData();

  const std::vector<std::shared_ptr<MivoMakeupCategoryData>>& GetCategoryList() override {
    return categories_;
  }
  std::shared_ptr<MivoMakeupCategoryData> GetCategoryData(MivoMakeupCategory category) override;
  const Items& GetItemList(MivoMakeupCategory category) override;
  std::string GetMaterialProperty(MivoMakeupPaintLayer layer) override;

  // By which records know it, such as "Lipstick_004".
  static std::string IdOf(const MivoMakeupItemData& item);
  // The category of clothes behind one of makeup; empty for what is painted.
  static std::string MakeupCategory2DressUpCategory(MivoMakeupCategory category);
  // The n-th thing to wear, from 1.
  static std::string GetDressId(MivoMakeupCategory category, int n);

  // Of the brush, in pixels of the face's texture.
  static float GetPaintSize(MivoMakeupCategory category);
  // Whether it paints pictures, whose making is worth a record.
  static bool ShouldRecord(MivoMakeupCategory category);
  static bool IsPaintingType(MivoMakeupCategory category);
  static bool IsGirlMakeupItem(MivoMakeupCategory category);
  // Locks: one video opens a whole category, or single items in it, by their place in the list.
  static bool MakeupRVCategory(MivoMakeupCategory category);
  static MivoLockType LockOf(MivoMakeupCategory category, int index);
  // After the first visit these score less. They are others than those that a video opens.
  static bool IsEveryday(int index) { return index % 3 == 0; }

  // The list of a category's items, and the mark on the one that is chosen.
  static GridInfo GetGridInfo(MivoMakeupCategory category);
  static MakeupItemBGInfo GetSelectBGinfo(MivoMakeupCategory category, int index);

 private:
  std::vector<std::shared_ptr<MivoMakeupCategoryData>> categories_;
  std::map<MivoMakeupCategory, Items> items_;
};

}  // namespace Game
