#include "online/SentRows.h"

#include <algorithm>
#include <functional>
#include <map>
#include <vector>

#include "data/IGameDB.h"
#include "data/SyncUpdates.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/SequenceExtensions.h"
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

// The mark of a row is "row=values", both as numbers.
std::string NameOf(const std::string& table, const std::string& id) {
  return std::to_string(std::hash<std::string>()(table + "/" + id)) + "=";
}
std::string MarkOf(const std::string& table, const std::string& id, const std::string& text) {
  try {
    return NameOf(table, id) + std::to_string(ValueOf(text));
  } catch (const JsonError&) {
    return "";  // it is damaged, and is not sent
  }
}

std::vector<std::string> LoadMarks() {
  return Split(QvPlayerPrefs::GetValue(kKey, ""), " ");
}
void SaveMarks(const std::vector<std::string>& marks) {
  std::string text;
  for (const std::string& mark : marks) text += (text.empty() ? "" : " ") + mark;
  QvPlayerPrefs::SetValue(kKey, text);
  QvPlayerPrefs::Save();
}

}  // namespace

void SentRows::Remember(const SyncUpdates& updates) {
  std::vector<std::string> marks = LoadMarks();
  const auto note = [&](const std::string& mark) {
    std::erase(marks, mark);
    if (!mark.empty()) marks.push_back(mark);
  };
  for (const auto& [id, text] : updates.playerData) note(MarkOf("", id, text));
  for (const auto& [table, rows] : updates.listStateData) {
    for (const std::string& row : rows) note(MarkOf(table, ReadId(row).value_or(""), row));
  }
  SaveMarks(marks);
}

void SentRows::NoteArrival() {
  const std::vector<std::string> marks = LoadMarks();
  std::map<std::string, std::string> latest;  // by row
  for (const std::string& mark : marks) latest[mark.substr(0, mark.find('='))] = mark;
  if (latest.size() < marks.size()) SaveMarks(Select(latest, [](const auto& row) { return row.second; }));
}

bool SentRows::Hold(const std::string& table, const std::string& id, const std::string& text) {
  return std::ranges::count(LoadMarks(), MarkOf(table, id, text)) > 0;
}

void SentRows::BeginDownload(IGameDB& gameDB) {
  for (const auto& [name, key] : kTimes) {
    if (QvPlayerPrefs::HasKey(key) && gameDB.LoadSyncInfo(name) != kNever)
      gameDB.SaveSyncInfo(name, QvPlayerPrefs::GetValue(key, ""));
  }
}

void SentRows::EndDownload(const SyncReply& reply) {
  std::vector<std::string> marks = LoadMarks();
  for (const SyncReply::Row& row : reply.states) {
    std::erase_if(marks, [&](const std::string& mark) { return mark.starts_with(NameOf("", row.id)); });
    marks.push_back(MarkOf("", row.id, row.data));
  }
  SaveMarks(marks);
  if (reply.lastStateUpdate) QvPlayerPrefs::SetValue(kTimes[0].second, *reply.lastStateUpdate);
  if (reply.lastSharedStateUpdate) QvPlayerPrefs::SetValue(kTimes[1].second, *reply.lastSharedStateUpdate);
  QvPlayerPrefs::Save();
}

void SentRows::Forget() {
  QvPlayerPrefs::DeleteKey(kKey);
  for (const auto& [_, key] : kTimes) QvPlayerPrefs::DeleteKey(key);
}

}  // namespace Orvane
