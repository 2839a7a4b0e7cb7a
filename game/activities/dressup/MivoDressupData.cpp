#include "game/activities/dressup/MivoDressupData.h"

#include "characters/AnimationConfig.h"

namespace Game {
namespace {

KvAnimation Clip(const std::string& name, const std::string& sound = "") {
  return std::make_shared<KvAnimationData>(name, sound, KvWrapMode::Once);
}

}  // namespace

KvAnimation GameDressCategory::GetAnimData(bool isGirl) const {
  using A = AnimationConfig;
  switch (m_category) {
    case EDressupCategory::Hat:
    case EDressupCategory::Necklace:
    case EDressupCategory::Bracelet:
    case EDressupCategory::Glasses:
      return isGirl ? A::DU_HEAD : A::DU_OK_B;
    case EDressupCategory::Bottom:
    case EDressupCategory::Shoes:
      return isGirl ? A::DU_PANTS : A::DU_SHOSE_B;
    case EDressupCategory::Coat:
    case EDressupCategory::Tops:
      return isGirl ? A::DU_JACKET : A::DU_TOP_B;
    default:
      return isGirl ? A::COM_STANDBY : A::DU_STANDBY_B;
  }
}

MivoDressupData::MivoDressupData()
    : CA_Dressup_Standby(Clip("com_standby")),
      CA_Dressup_Pose1(Clip("du_pose01", "voice/player@du_pose01")),
      CA_Dressup_Pose2(Clip("du_pose02", "voice/player@du_pose02")),
      CA_Dressup_Pose3(Clip("du_pose03", "voice/player@du_pose03")),
      CA_Dressup_top(Clip("du_top", "voice/player@du_top")),
      CA_Dressup_buttom(Clip("du_buttom", "voice/player@du_bottom")),
      m_categories({{EDressupCategory::Tops, "icon_tops", "Sprite/UI/icon_tops"},
                    {EDressupCategory::Bottom, "icon_bottom", "Sprite/UI/icon_bottom"},
                    {EDressupCategory::Shoes, "icon_shoes", "Sprite/UI/icon_shoes"},
                    {EDressupCategory::Coat, "icon_coat", "Sprite/UI/icon_coat"},
                    {EDressupCategory::Hat, "icon_hat", "Sprite/UI/icon_hat"}}) {}

}  // namespace Game
