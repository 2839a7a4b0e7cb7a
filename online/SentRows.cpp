#include "online/SentRows.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "data/IGameDB.h"
#include "data/SyncUpdates.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Number.h"
#include "foundation/QvPlayerPrefs.h"
#include "online/SyncReply.h"

namespace Orvane {
namespace {

constexpr char kKey[] = "SentRows";
// The times of the last download, by the names that the sync has for them.
constexpr std::pair<const char*, const char*> kTimes[] = {
    {"lastStateUpdate", "DownloadedStates"}, {"lastSharedStateUpdate", "DownloadedSharedStates"}};

// The same for all texts that hold the same values: servers keep values, not texts.
std::size_t ValueOf(std::string_view json) {
  JsonReader in(json);
  const JsonToken kind = in.Next();
  if (kind == JsonToken::Number) return std::hash<double>()(ParseDouble(in.Text()).value_or(0));
  if (kind != JsonToken::ObjectStart && kind != JsonToken::ArrayStart)
    return std::hash<std::string>()(StandardJson(json));
  std::vector<std::string> parts;
  while (in.Next() != JsonToken::ObjectEnd && in.Token() != JsonToken::ArrayEnd) {
    std::string part;
    if (kind == JsonToken::ObjectStart) {
      part = std::string(in.Text()) + "=";
      in.Next();
    }
    parts.push_back(part + std::to_string(ValueOf(in.Rest())));
    in.Skip();
  }
  if (kind == JsonToken::ObjectStart) std::ranges::sort(parts);
  std::string all = kind == JsonToken::ObjectStart ? "{" : "[";
  for (const std::string& part : parts) all += part + ",";
  return std::hash<std::string>()(all);
}

// " row=values ", both as numbers.
std::string Row(const std::string& table, const std::string& id) {
  return " " + std::to_string(std::hash<std::string>()(table + "/" + id)) + "=";
}
std::string Values(const std::string& text) {
  try {
    return std::to_string(ValueOf(text)) + " ";
  } catch (const JsonError&) {
    return "damaged ";  // it was not sent
  }
}

}  // namespace

void SentRows::Remember(const SyncUpdates& updates) {
  std::string marks = QvPlayerPrefs::GetValue(kKey, "");
  const auto note = [&](const std::string& table, const std::string& id, const std::string& text) {
    const std::string row = Row(table, id);
    if (const std::size_t old = marks.find(row); old != std::string::npos)
      marks.erase(old, marks.find(' ', old + 1) + 1 - old);
    marks += row + Values(text);
  };
  for (const auto& [id, text] : updates.playerData) note("", id, text);
  for (const auto& [table, rows] : updates.listStateData) {
    for (const std::string& row : rows) note(table, ReadId(row).value_or(""), row);
  }
  QvPlayerPrefs::SetValue(kKey, marks);
  QvPlayerPrefs::Save();
}

bool SentRows::Hold(const std::string& table, const std::string& id, const std::string& text) {
  return QvPlayerPrefs::GetValue(kKey, "").find(Row(table, id) + Values(text)) != std::string::npos;
}

void SentRows::BeginDownload(IGameDB& gameDB) {
  for (const auto& [name, key] : kTimes) {
    if (QvPlayerPrefs::HasKey(key)) gameDB.SaveSyncInfo(name, QvPlayerPrefs::GetValue(key, ""));
  }
}

void SentRows::EndDownload(const SyncReply& reply) {
  QvPlayerPrefs::DeleteKey(kKey);
  if (reply.lastStateUpdate) QvPlayerPrefs::SetValue(kTimes[0].second, *reply.lastStateUpdate);
  if (reply.lastSharedStateUpdate) QvPlayerPrefs::SetValue(kTimes[1].second, *reply.lastSharedStateUpdate);
  QvPlayerPrefs::Save();
}

void SentRows::Forget() {
  QvPlayerPrefs::DeleteKey(kKey);
  for (const auto& [_, key] : kTimes) QvPlayerPrefs::DeleteKey(key);
}

}  // namespace Orvane
