#include "online/SentRows.h"

#include <functional>

#include "foundation/QvPlayerPrefs.h"
#include "online/SyncReply.h"
#include "online/SyncUpdates.h"

namespace Orvane {
namespace {

constexpr char kKey[] = "SentRows";

// A number with a blank on both sides.
std::string Mark(const std::string& table, const std::string& id, const std::string& text) {
  return " " + std::to_string(std::hash<std::string>()(table + "/" + id + "=" + text)) + " ";
}

}  // namespace

void SentRows::Remember(const SyncUpdates& updates) {
  std::string marks;
  for (const auto& [id, text] : updates.playerData) marks += Mark("", id, text);
  for (const auto& [table, rows] : updates.listStateData) {
    for (const std::string& row : rows) marks += Mark(table, ReadId(row).value_or(""), row);
  }
  QvPlayerPrefs::SetValue(kKey, marks);
  QvPlayerPrefs::Save();
}

void SentRows::Forget() {
  QvPlayerPrefs::DeleteKey(kKey);
}

bool SentRows::Hold(const std::string& table, const std::string& id, const std::string& text) {
  return QvPlayerPrefs::GetValue(kKey, "").find(Mark(table, id, text)) != std::string::npos;
}

}  // namespace Orvane
