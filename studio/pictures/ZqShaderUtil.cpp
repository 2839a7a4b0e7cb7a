#include "studio/pictures/ZqShaderUtil.h"

namespace Tamsel {

ZqPropertyGroup::Names ZqPropertyGroup::GetEnabledSubNames(const Material& material) const {
  for (const auto& [keyword, names] : kinds) {
    if (material.Keyword(keyword)) return names;
  }
  return {};
}

const ZqPropertyGroup ZqShaderUtil::AlphaTestPropertyGroup{"", {{"_ALPHATEST_ON", {"_Cutoff"}}}};
const ZqPropertyGroup ZqShaderUtil::SpecularPropertyGroup{"_Specular",
                                                          {{"_SPECULAR_ON", {"_SpecColor", "_Shininess"}}}};
const ZqPropertyGroup ZqShaderUtil::ReflectionPropertyGroup{
    "_Reflection", {{"_REFLECTION_ON", {"_ReflectColor", "_ReflectCube"}}}};
const ZqPropertyGroup ZqShaderUtil::RimWrapPropertyGroup{
    "_RimWrap", {{"_RIM_WRAP_ON", {"_RimColor", "_RimPower", "_WrapPower", "_LightPower"}}}};
const ZqPropertyGroup ZqShaderUtil::NormalmapPropertyGroup{"_Normalmap", {{"_NORMALMAP_ON", {"_BumpMap"}}}};
const ZqPropertyGroup ZqShaderUtil::ToonmapPropertyGroup{"_Toonmap", {{"_TOONMAP_ON", {"_ToonCube"}}}};
const ZqPropertyGroup ZqShaderUtil::DiscolorPropertyGroup{
    "_Discolor",
    {{"_DISCOLOR_HSL_BLEND", {"_Hue", "_Saturation", "_Lightness", "_MixingFactor"}},
     {"_DISCOLOR_HUE_REPLACE",
      {"_HueColor", "_SaturMin", "_SaturRatio", "_SaturAdd", "_LightMax", "_LightRatio", "_LightAdd"}}}};
const ZqPropertyGroup ZqShaderUtil::BottomLayerPropertyGroup{"_BottomLayer",
                                                             {{"_BOTTOM_LAYER_ON", {"_BottomTex"}}}};
const ZqPropertyGroup ZqShaderUtil::DecalLayerPropertyGroup{
    "_Decal",
    {{"_DECAL_LAYER_1", {"_DecalTex1", "_DecalTex1UV2"}},
     {"_DECAL_LAYER_2", {"_DecalTex1", "_DecalTex1UV2", "_DecalTex2", "_DecalTex2UV2"}},
     {"_DECAL_LAYER_3",
      {"_DecalTex1", "_DecalTex1UV2", "_DecalTex2", "_DecalTex2UV2", "_DecalTex3", "_DecalTex3UV2"}}}};
const ZqPropertyGroup ZqShaderUtil::FogPropertyGroup{"_Fog", {{"_FOG_ON", {}}}};

void ZqShaderUtil::SetupMaterialWithRenderingMode(Material& material, ZqShaderRenderingMode renderingMode,
                                                  int renderQueue) {
  const bool isBlended = renderingMode == ZqShaderRenderingMode::Transparent;
  const bool isCut = renderingMode == ZqShaderRenderingMode::Cutout;
  material.SetTag("RenderType", isBlended ? "Transparent" : isCut ? "TransparentCutout" : "");
  material.SetNumber("_SrcBlend", isBlended ? 5 : 1);
  material.SetNumber("_DstBlend", isBlended ? 10 : 0);
  material.SetNumber("_ZWrite", isBlended ? 0 : 1);
  material.SetKeyword("_ALPHATEST_ON", isCut);
  material.SetKeyword(kAlphaBlend, isBlended);
  material.SetQueue(renderQueue >= 0 ? renderQueue : isBlended ? 3000 : isCut ? 2450 : -1);
}

}  // namespace Tamsel
