#include "game/common/DebugItem.h"

#include "engine/core/Members.h"
#include "studio/MivoSprite.h"

namespace Game {

void DebugItem::Members(MemberList& list) {
  GameView::Members(list);
  list("flag", m_Flag);
  list("score", m_Score);
  list("group", m_Group);
  list("code", m_Code);
}

void DebugItem::SetData(const std::string& flagName, int score, const std::string& countryGroup) {
  MivoSprite::SetSprite(*m_Flag, flagName, true);
  m_Score->SetText("+" + std::to_string(score));
  m_Group->SetText(countryGroup);
  m_Code->SetText(flagName);
}

}  // namespace Game
