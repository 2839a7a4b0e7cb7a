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
  // Properties that belong to no feature.
  static constexpr char kMainTex[] = "_MainTex";
  static constexpr char kColor[] = "_Color";
  static constexpr char kColorFactor[] = "_ColorFactor";
  static constexpr char kMode[] = "_Mode";
  static constexpr char kPropertyFactorTex[] = "_PropertyFactorTex";
  // Keywords; those of the decals let a layer take the mesh's second texture coordinates.
  static constexpr char kAlphaBlend[] = "_ALPHABLEND_ON";
  static constexpr const char* kDecalLayersUV2[] = {"_DECAL_LAYER_1_UV2_ON", "_DECAL_LAYER_2_UV2_ON",
                                                    "_DECAL_LAYER_3_UV2_ON"};

  static const ZqPropertyGroup AlphaTestPropertyGroup, SpecularPropertyGroup, ReflectionPropertyGroup,
      RimWrapPropertyGroup, NormalmapPropertyGroup, ToonmapPropertyGroup, DiscolorPropertyGroup,
      BottomLayerPropertyGroup, DecalLayerPropertyGroup, FogPropertyGroup;

  // Below 0 the queue is the mode's own.
  static void SetupMaterialWithRenderingMode(Material& material, ZqShaderRenderingMode renderingMode,
                                             int renderQueue);
};

}  // namespace Tamsel
