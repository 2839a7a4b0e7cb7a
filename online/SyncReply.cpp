/*
 * Takes the server's JSON reply apart in one forward pass. Read walks the outer object, ReadMember
 * picks a reader by the member's name, and the table and state readers append rows to the reply.
 * They all share one JsonReader, and each must leave it at the end of its value, or the loops
 * above would take the inside of a value for the next member. A value of the wrong kind costs no
 * more than itself, while damaged JSON in the reply raises JsonError and Read gives up the whole
 * reply.
 */
#include "online/SyncReply.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "network/ServerRequest.h"

namespace Orvane {
namespace {

constexpr char kReplyTag[] = "SyncReply";
constexpr int kMostMembersOfBlob = 3;

void Warn(std::string_view what) {
  Log::Warning(kReplyTag, ForLog(what));
}

// The value on which the reader stands; it goes on behind it.
std::string TakeValue(JsonReader& in) {
  // The text has to be taken first, since Skip moves the reader away from the value.
  std::string value = StandardJson(in.Rest());
  in.Skip();
  return value;
}

// A large row travels as {"data": Base64}. None for an object that is none.
std::optional<std::string> DecodeBlob(const std::string& object) {
  JsonReader in(object);
  in.Next();
  int count = 0;
  std::optional<std::string> data;
  while (in.Next() != JsonToken::ObjectEnd) {
    // Three members are still read; a fourth makes the object an ordinary row, even when "data"
    // was found before it.
    if (++count > kMostMembersOfBlob) return std::nullopt;
    // The name must be compared before Next, which replaces the text the reader shows.
    const bool isData = in.Text() == "data";
    if (in.Next() == JsonToken::Text && isData) data = in.Text();
    in.Skip();
  }
  return data;
}

// None when it claims to hold encoded JSON, but does not.
std::optional<std::string> Decoded(const std::string& object) {
  // Three outcomes: an object without a "data" text comes back unchanged, a good blob comes back
  // as the JSON inside it, and a broken blob gives none.
  const auto blob = DecodeBlob(object);
  if (!blob) return object;
  try {
    const auto text = FromBase64(*blob);
    // The content must itself be an object; Base64 of a list or a number is refused.
    if (text && JsonReader(*text).Next() == JsonToken::ObjectStart) return StandardJson(*text);
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

bool IsTableName(std::string_view name) {
  // Compares with ASCII ranges, so accented letters fail whatever the locale.
  return std::ranges::all_of(name, [](char c) {
    return c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
  });
}

void ReadRows(JsonReader& in, const std::string& table, bool isConfig, std::vector<SyncReply::Row>& rows) {
  // Next has to stand first in this test: it moves the reader from the name to the value even when
  // the name is refused, so that Skip then passes the whole table.
  if (in.Next() != JsonToken::ArrayStart || !IsTableName(table)) {
    Warn(Format("The table {0} holds no list of rows", table));
    return in.Skip();
  }
  while (in.Next() != JsonToken::ArrayEnd) {
    // Asked before TakeValue, which moves the reader off the row.
    const bool isObject = in.Token() == JsonToken::ObjectStart;
    const std::string object = TakeValue(in);
    const auto id = isObject ? ReadId(object) : std::nullopt;
    // The id comes from the outer object, so a packed row needs it beside "data": in a config
    // table {"id":7,"data":"e30="} gives the id "7" and the data "{}". Rows of shared tables are
    // kept as sent, still packed.
    const auto data = !id ? std::nullopt : isConfig ? Decoded(object) : object;
    if (data) {
      rows.push_back({table, *id, *data});
    } else {
      Warn(Format("A row of the table {0} cannot be read", table));
    }
  }
}

void ReadTables(JsonReader& in, bool isConfig, std::vector<SyncReply::Row>& rows) {
  if (in.Token() != JsonToken::ObjectStart) return in.Skip();
  while (in.Next() != JsonToken::ObjectEnd) ReadRows(in, std::string(in.Text()), isConfig, rows);
}

void ReadStates(JsonReader& in, std::vector<SyncReply::Row>& rows) {
  if (in.Token() != JsonToken::ObjectStart) return in.Skip();
  while (in.Next() != JsonToken::ObjectEnd) {
    const std::string id(in.Text());
    const bool isObject = in.Next() == JsonToken::ObjectStart;
    const std::string object = TakeValue(in);
    // A state may have a member "data" of its own.
    const std::string state = isObject ? Decoded(object).value_or(object) : "{}";
    // Empty states and values that are no objects both end as "{}" here and give no row. The
    // comparison relies on TakeValue having brought the text into standard form.
    if (state != "{}") rows.push_back({"", id, state});
  }
}

void ReadText(JsonReader& in, std::string_view name, std::optional<std::string>& value) {
  if (in.Token() == JsonToken::Text || in.Token() == JsonToken::Number) {
    // A number is kept as its text. A value of another kind leaves an earlier one in place.
    value = in.Text();
  } else {
    Warn(Format("\"{0}\" is no text", name));
  }
  in.Skip();
}

void ReadWhole(JsonReader& in, std::string_view name, std::optional<int>& value) {
  // Fractions and numbers beyond 32 bits, such as 3000000000, give none. This assigns in either
  // case, so a bad repeat clears an earlier good value.
  value = in.Token() == JsonToken::Number && in.IsWhole() ? ParseInt32(in.Text()) : std::nullopt;
  if (!value) Warn(Format("\"{0}\" is no whole number", name));
  in.Skip();
}

void ReadPlayerId(JsonReader& in, std::optional<std::string>& value) {
  const std::string text(in.Token() == JsonToken::Text || in.Token() == JsonToken::Number ? in.Text() : "");
  const bool isNumber =
      !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
  // ParseInt64 serves as a range test here; the text itself is kept, leading zeros included.
  if (isNumber && ParseInt64(text)) value = text;
  in.Skip();
}

void ReadMember(JsonReader& in, const std::string& name, SyncReply& reply) {
  if (name == "playerId") return ReadPlayerId(in, reply.playerId);
  if (name == "token") return ReadText(in, name, reply.token);
  if (name == "lastStateUpdate") return ReadText(in, name, reply.lastStateUpdate);
  if (name == "lastConfigUpdate") return ReadText(in, name, reply.lastConfigUpdate);
  if (name == "lastSharedStateUpdate") return ReadText(in, name, reply.lastSharedStateUpdate);
  if (name == "createdDate") return ReadText(in, name, reply.createdDate);
  if (name == "serverTime") return ReadText(in, name, reply.serverTime);
  if (name == "maxProgress") return ReadWhole(in, name, reply.maxProgress);
  if (name == "gameData") return ReadTables(in, true, reply.configs);
  if (name == "sharedData" || name == "listStateData") return ReadTables(in, false, reply.shared);
  if (name == "playerData") return ReadStates(in, reply.states);
  if (name == "runFullSync") reply.runFullSync = in.Token() == JsonToken::Bool && in.Bool();
  // Reached by unknown names and by "runFullSync", whose reading does not move the reader. The
  // other branches return because their readers have passed the value already.
  in.Skip();
}

}  // namespace

std::optional<SyncReply> SyncReply::Read(std::string_view text) {
  try {
    JsonReader in(text);
    if (in.Next() != JsonToken::ObjectStart) return std::nullopt;
    SyncReply reply;
    while (in.Next() != JsonToken::ObjectEnd) {
      const std::string name(in.Text());
      in.Next();
      ReadMember(in, name, reply);
    }
    return reply;
  } catch (const JsonError& error) {
    Warn(error.what());
    return std::nullopt;
  }
}

std::optional<std::string> ReadId(std::string_view object) {
  try {
    JsonReader in(object);
    if (in.Next() != JsonToken::ObjectStart) return std::nullopt;
    // The first "id" holding a text or a number ends the search, so damage behind it goes
    // unnoticed. Skip passes nested objects whole, which keeps their ids from being taken for this
    // one.
    while (in.Next() != JsonToken::ObjectEnd) {
      const bool isId = in.Text() == "id";
      in.Next();
      const bool isPlain = in.Token() == JsonToken::Text || in.Token() == JsonToken::Number;
      if (isId && isPlain) return std::string(in.Text());
      in.Skip();
    }
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

}  // namespace Orvane
