// The properties and keywords of the studio's own shaders, by feature, and the switch between solid, cut-out
// and transparent surfaces.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/view/Material.h"
#include "studio/Studio.h"

namespace Tamsel {

enum class ZqShaderRenderingMode { Opaque, Cutout, Transparent };
enum class ZqShaderDiscolorMode { None, HslBlend, HueReplace };

// One feature of the shaders.
struct ZqPropertyGroup {
  using Names = std::vector<std::string>;

  std::string MainName;                              // the property that turns it on; may be empty
  std::vector<std::pair<std::string, Names>> kinds;  // by keyword, the properties that are then in use

  // Those of the first keyword that the material has; empty when it has none.
  Names GetEnabledSubNames(const Material& material) const;
};

class ZqShaderUtil {
 public:
  static const ZqPropertyGroup AlphaTestPropertyGroup, SpecularPropertyGroup, ReflectionPropertyGroup,
      RimWrapPropertyGroup, NormalmapPropertyGroup, ToonmapPropertyGroup, DiscolorPropertyGroup,
      BottomLayerPropertyGroup, DecalLayerPropertyGroup, FogPropertyGroup;

  // Below 0 the queue is the mode's own.
  static void SetupMaterialWithRenderingMode(Material& material, ZqShaderRenderingMode renderingMode,
                                             int renderQueue);
};

}  // namespace Tamsel
