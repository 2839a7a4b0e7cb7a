// What the game knows of makeup: kinds, their items, and how each is put on.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "characters/MivoMakeupCategory.h"
#include "engine/core/Math.h"

namespace Tamsel {

// The texture of the face that a category works on.
enum class MivoMakeupPaintLayer {
  Head,
  Head_Layer1,
  Head_Layer2,
  Head_Layer3,
  EyeLash,
  EyeBrow,
  Eye,
  EyeLine
};
BOOST_DESCRIBE_ENUM(MivoMakeupPaintLayer, Head, Head_Layer1, Head_Layer2, Head_Layer3, EyeLash, EyeBrow, Eye,
                    EyeLine)

// The item's texture takes the place of the old one, or is painted with a finger.
enum class MivoMakeupPaintType { ChangeTexture, PaintTexture };
BOOST_DESCRIBE_ENUM(MivoMakeupPaintType, ChangeTexture, PaintTexture)

struct MivoMakeupCategoryPaintData {
  MivoMakeupPaintType paintType = MivoMakeupPaintType::ChangeTexture;
  // These are for painting.
  std::string paintMaskPath = {};  // empty: anywhere
  std::string paintBrushPath = {};
  Vector2 BrushSize{0};
  int paintLayerId = 0;
  bool paintBlendColor = false;
  bool faceToCameraWhenPaint = true;  // for scenes that turn the character; painting itself does not ask
};

struct MivoMakeupCategoryData {
  MivoMakeupCategory Category = MivoMakeupCategory::None;
  std::string m_IconNormalPath;
  std::string m_IconSelectedPath;                          // empty: the normal one
  std::string m_ItemTemplatesPath;                         // of the buttons for its items
  std::shared_ptr<MivoMakeupCategoryPaintData> PaintData;  // none when it dresses or colours instead
  MivoMakeupPaintLayer PaintLayer = MivoMakeupPaintLayer::Head;
};

struct MivoMakeupItemData {
  int m_Index = 0;
  MivoMakeupCategory Category = MivoMakeupCategory::None;
  std::vector<std::string> m_IconPaths;
  std::string m_TexturePath;
  std::string m_id;  // for makers of items who need one
};

class IMivoMakeupData {
 public:
  using Items = std::vector<std::shared_ptr<MivoMakeupItemData>>;

  virtual ~IMivoMakeupData() = default;
  virtual const std::vector<std::shared_ptr<MivoMakeupCategoryData>>& GetCategoryList() = 0;
  // None and empty when there is no such thing.
  virtual std::shared_ptr<MivoMakeupCategoryData> GetCategoryData(MivoMakeupCategory category) = 0;
  virtual const Items& GetItemList(MivoMakeupCategory category) = 0;
  // The property of the face's material; empty for its main texture.
  virtual std::string GetMaterialProperty(MivoMakeupPaintLayer layer) = 0;

  std::shared_ptr<MivoMakeupItemData> GetItem(MivoMakeupCategory category, int index) {
    for (const auto& item : GetItemList(category)) {
      if (item->m_Index == index) return item;
    }
    return nullptr;
  }
};

}  // namespace Tamsel
