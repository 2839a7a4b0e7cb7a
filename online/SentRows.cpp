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

using Parts = std::vector<std::string>;

std::size_t ValueOf(JsonReader& in, Parts* parts = nullptr);

// What the object or array holds on which the reader stands, with each value as a number. "inner" gets the
// same of what is within that. The reader then stands on its end.
Parts PartsOf(JsonReader& in, Parts* inner = nullptr) {
  Parts parts;
  const bool isObject = in.Token() == JsonToken::ObjectStart;
  if (!isObject && in.Token() != JsonToken::ArrayStart) return parts;
  while (in.Next() != JsonToken::ObjectEnd && in.Token() != JsonToken::ArrayEnd) {
    std::string name;
    if (isObject) {
      name = std::string(in.Text()) + "=";
      in.Next();
    }
    Parts within;
    parts.push_back(name + std::to_string(ValueOf(in, inner ? &within : nullptr)));
    for (const std::string& part : within) inner->push_back(name + part);
    if (inner && within.empty()) inner->push_back(parts.back());
  }
  if (isObject) std::ranges::sort(parts);
  return parts;
}

std::size_t Sum(const char* start, const Parts& parts) {
  std::string all = start;
  for (const std::string& part : parts) all += part + ",";
  return std::hash<std::string>()(all);
}

// The same for all texts that hold the same values: servers keep values, not texts.
std::size_t ValueOf(JsonReader& in, Parts* parts) {
  const JsonToken kind = in.Token();
  if (kind == JsonToken::Number) return std::hash<double>()(ParseDouble(in.Text()).value_or(0));
  if (kind != JsonToken::ObjectStart && kind != JsonToken::ArrayStart)
    return std::hash<std::string>()(StandardJson(in.Rest()));
  Parts own = PartsOf(in);
  const std::size_t sum = Sum(kind == JsonToken::ObjectStart ? "{" : "[", own);
  if (parts) *parts = std::move(own);
  return sum;
}

// The mark of a row is "row=values/part/part", all as numbers: the parts are those of its members. Marks of
// older versions end before them.
std::string NameOf(const std::string& table, const std::string& id) {
  return std::to_string(std::hash<std::string>()(table + "/" + id)) + "=";
}
std::string MarkOf(const std::string& table, const std::string& id, const std::string& text) {
  try {
    JsonReader in(text);
    in.Next();
    Parts parts;
    std::string mark = NameOf(table, id) + std::to_string(Sum("{", PartsOf(in, &parts)));
    for (const std::string& part : parts)
      mark += "/" + std::to_string(static_cast<std::uint32_t>(std::hash<std::string>()(part)));
    return mark;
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

bool SentRows::IsBehind(const SyncReply::Row& theirs, const std::string& ours) {
  const auto read = [&](const std::string& text) {
    return Split(MarkOf(theirs.table, theirs.id, text), "/");
  };
  const Parts their = read(theirs.data), own = read(ours);
  Parts known;  // the copy that both began with
  for (const std::string& mark : LoadMarks()) {
    if (!mark.starts_with(NameOf(theirs.table, theirs.id))) continue;
    const Parts parts = Split(mark, "/");
    if (parts[0] == their[0]) return true;
    if (known.empty()) known = parts;
  }
  const auto countNew = [&](const Parts& parts) {
    return std::ranges::count_if(parts,
                                 [&](const auto& part) { return std::ranges::count(known, part) == 0; });
  };
  return !known.empty() && countNew(own) > countNew(their);
}

void SentRows::BeginDownload(IGameDB& gameDB) {
  for (const auto& [name, key] : kTimes) {
    if (QvPlayerPrefs::HasKey(key) && gameDB.LoadSyncInfo(name) != kNeverSynced)
      gameDB.SaveSyncInfo(name, QvPlayerPrefs::GetValue(key, ""));
  }
}

void SentRows::EndDownload(const SyncReply& reply) {
  std::vector<std::string> marks = LoadMarks();
  for (const auto* rows : {&reply.shared, &reply.states}) {
    for (const SyncReply::Row& row : *rows) {
      const std::string name = NameOf(row.table, row.id);
      std::erase_if(marks, [&](const std::string& mark) { return mark.starts_with(name); });
      marks.push_back(MarkOf(row.table, row.id, row.data));
    }
  }
  if (reply.lastStateUpdate) QvPlayerPrefs::SetValue(kTimes[0].second, *reply.lastStateUpdate);
  if (reply.lastSharedStateUpdate) QvPlayerPrefs::SetValue(kTimes[1].second, *reply.lastSharedStateUpdate);
  SaveMarks(marks);
}

void SentRows::ForgetLostRows(IGameDB& gameDB) {
  if (gameDB.LoadSyncInfo("lastStateUpdate") != kNeverSynced) return;
  if (QvPlayerPrefs::GetValue(kKey, "").empty()) return;  // a game without a server notes nothing
  const Parts names = Select(gameDB.GetStoredStates(), [](const std::string& id) { return NameOf("", id); });
  Parts marks = LoadMarks();
  std::erase_if(marks, [&](const std::string& mark) {
    return std::ranges::none_of(names, [&](const std::string& name) { return mark.starts_with(name); });
  });
  SaveMarks(marks);
}

void SentRows::Forget() {
  QvPlayerPrefs::DeleteKey(kKey);
  for (const auto& [_, key] : kTimes) QvPlayerPrefs::DeleteKey(key);
}

void SentRows::SwitchPlayer(const std::string& formerId, const std::string& nextId) {
  QvPlayerPrefs::SetValue(kKey + formerId, QvPlayerPrefs::GetValue(kKey, ""));
  Forget();
  QvPlayerPrefs::SetValue(kKey, QvPlayerPrefs::GetValue(kKey + nextId, ""));
  QvPlayerPrefs::DeleteKey(kKey + nextId);
}

}  // namespace Orvane
