#include "game/tutorial/MivoStoryDialogDB.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "game/progress/GameGlobalData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

using Dialog = MivoStoryDialogDB::Dialog;
using Texts = MivoStoryDialogDB::Texts;

bool IsForGirl() {
  return MivoRoot::GetInstance<GameGlobalData>()->CurRoleIsGirl();
}

Dialog Make(Texts boyTexts, Texts girlTexts) {
  const auto dialog = std::make_shared<MivoStoryDialogDataModel>();
  dialog->boyTexts = std::move(boyTexts);
  dialog->girlTexts = std::move(girlTexts);
  return dialog;
}

Dialog WithHead(const char* path, std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  const Dialog dialog = Make(std::move(boyTexts), std::move(girlTexts));
  dialog->ItemPerfabPath = path;
  dialog->headIconPath = std::move(headIconPath);
  return dialog;
}

Dialog WithRole(const std::string& path, GameRoleID roleID, Texts boyTexts, Texts girlTexts,
                MivoStoryDialogDB::Params params) {
  const Dialog dialog = Make(std::move(boyTexts), std::move(girlTexts));
  dialog->ItemPerfabPath = path;
  dialog->gameRoleID = roleID;
  dialog->isUIRole = false;
  dialog->name = roleID == GameRoleID::Teacher ? MivoLocalization::Get("txt_name_reporter")
                                               : std::string(EnumName(roleID));
  dialog->m_paramsList = std::move(params);
  return dialog;
}

void PlaceLeft(MivoStoryDialogDataModel& dialog, float textHeight) {
  dialog.ItemPerfabType = StoryPerfabType::Left;
  dialog.itemRootPosition = {-410, 140, 0};
  dialog.TextRootPosition = {274, textHeight, 0};
}

void PlaceRight(MivoStoryDialogDataModel& dialog, float textHeight) {
  dialog.ItemPerfabType = StoryPerfabType::Right;
  dialog.itemRootPosition = {356, 208, 0};
  dialog.TextRootPosition = {-178, textHeight, 0};
}

std::string Filled(std::string text, const std::vector<DGetDialogParamDelegate>& parts) {
  for (std::size_t i = 0; i < parts.size(); ++i) {
    text = Replace(text, "{" + std::to_string(i) + "}", parts[i]());
  }
  return text;
}

}  // namespace

// ---- MivoStoryDialogDataModel

std::string MivoStoryDialogDataModel::GetPath() const {
  if (!ItemPerfabPath.empty()) return ItemPerfabPath;
  return IsForGirl() ? ItemPerfabPathGirl : ItemPerfabPathBoy;
}

EDialogPivot MivoStoryDialogDataModel::GetPivot() const {
  if (!m_needCheckPivot) return m_pivot;
  return IsForGirl() ? m_pivotGirl : m_pivotBoy;
}

const Texts& MivoStoryDialogDataModel::CurTexts() const {
  return IsForGirl() ? girlTexts : boyTexts;
}

const MivoStoryDialogDataModel::Clips& MivoStoryDialogDataModel::CurAnimData() const {
  return IsForGirl() ? girlAnimData : boyAnimData;
}

void MivoStoryDialogDataModel::FreshText() {
  Texts& texts = IsForGirl() ? girlTexts : boyTexts;
  for (std::size_t i = 0; i < std::min(texts.size(), m_paramsList.size()); ++i) {
    texts[i] = Filled(texts[i], m_paramsList[i]);
  }
}

// ---- MivoStoryDialogDB

Dialog MivoStoryDialogDB::GeneralLeft(std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  const Dialog dialog =
      WithHead("StoryDialogLeft", std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
  PlaceLeft(*dialog, 135);
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralRight(std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  const Dialog dialog =
      WithHead("StoryDialogRight", std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
  PlaceRight(*dialog, 55);
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralTop(std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  const Dialog dialog =
      WithHead("StoryDialogTop", std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
  dialog->itemRootPosition = {-21, 509, 0};
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralBottom(std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  return WithHead("StoryDialogBottom", std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
}

Dialog MivoStoryDialogDB::GeneralCenter(std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  const Dialog dialog = WithHead("", std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
  dialog->ItemPerfabPathBoy = "StoryDialogCenterB";
  dialog->ItemPerfabPathGirl = "StoryDialogCenter";
  dialog->m_pivot = EDialogPivot::Center;
  dialog->m_needCreateRole = false;
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralCenterDU(std::string headIconPath, Texts boyTexts, Texts girlTexts) {
  const Dialog dialog =
      WithHead("StoryDialogCenterDU", std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
  dialog->m_pivot = EDialogPivot::Center;
  dialog->m_needCreateRole = false;
  return dialog;
}

Dialog MivoStoryDialogDB::RoleData(std::string headIconPath, int side, Texts boyTexts, Texts girlTexts) {
  if (side == 0) return GeneralLeft(std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
  return GeneralRight(std::move(headIconPath), std::move(boyTexts), std::move(girlTexts));
}

Dialog MivoStoryDialogDB::GeneralLeft(GameRoleID roleID, Texts boyTexts, Texts girlTexts, Params params,
                                      bool isBubble) {
  const Dialog dialog = WithRole(isBubble ? "StoryDialogBubbleLeft" : "StoryDialogLeft", roleID,
                                 std::move(boyTexts), std::move(girlTexts), std::move(params));
  PlaceLeft(*dialog, isBubble ? 310 : 135);
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralRight(GameRoleID roleID, Texts boyTexts, Texts girlTexts, Params params,
                                       bool isBubble) {
  const Dialog dialog = WithRole(isBubble ? "StoryDialogBubbleRight" : "StoryDialogRight", roleID,
                                 std::move(boyTexts), std::move(girlTexts), std::move(params));
  PlaceRight(*dialog, isBubble ? 225 : 55);
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralCenterTask(Texts boyTexts, Texts girlTexts) {
  const Dialog dialog = Make(std::move(boyTexts), std::move(girlTexts));
  dialog->ItemPerfabPathBoy = "StoryDialogLeftTask";
  dialog->ItemPerfabPathGirl = "StoryDialogCenterTask";
  dialog->m_needCheckPivot = true;
  dialog->m_pivotBoy = EDialogPivot::Left;
  dialog->m_pivotGirl = EDialogPivot::Right;
  dialog->m_needCreateRole = false;
  return dialog;
}

Dialog MivoStoryDialogDB::GeneralLeftOpponent(Texts boyTexts, Texts girlTexts) {
  const Dialog dialog = Make(std::move(boyTexts), std::move(girlTexts));
  dialog->ItemPerfabPathBoy = "StoryDialogRightOpponent";
  dialog->ItemPerfabPathGirl = "StoryDialogLeftOpponent";
  dialog->m_needCheckPivot = true;
  dialog->m_pivotBoy = EDialogPivot::Right;
  dialog->m_pivotGirl = EDialogPivot::Left;
  dialog->m_needCreateRole = false;
  return dialog;
}

}  // namespace Game
