#include "tests/support/GameServer.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/core/DateTime.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

using Query = std::map<std::string, std::string>;

std::string Unescape(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto byte = text[i] == '%' ? FromHex(text.substr(i + 1, 2)) : std::nullopt;
    if (byte) i += 2;
    plain += byte ? *byte : std::string(1, text[i] == '+' ? ' ' : text[i]);
  }
  return plain;
}

std::string Quoted(std::string_view text) {
  std::string out;
  JsonWriter(out).Text(text);
  return out;
}

// The members of an object and the items of an array, which have no names, each as JSON.
std::vector<std::pair<std::string, std::string>> Parts(std::string_view json) {
  std::vector<std::pair<std::string, std::string>> parts;
  JsonReader in(json);
  const bool isObject = in.Next() == JsonToken::ObjectStart;
  if (!isObject && in.Token() != JsonToken::ArrayStart) return parts;
  while (in.Next() != JsonToken::ObjectEnd && in.Token() != JsonToken::ArrayEnd) {
    const std::string name(isObject ? in.Text() : "");
    if (isObject) in.Next();
    parts.emplace_back(name, StandardJson(in.Rest()));
    in.Skip();
  }
  return parts;
}

// A text or number of an object; empty when it has none of that name.
std::string Value(std::string_view object, std::string_view name) {
  for (const auto& [key, json] : Parts(object)) {
    if (key != name) continue;
    JsonReader in(json);
    in.Next();
    return std::string(in.Text());
  }
  return "";
}

int Number(std::string_view text) {
  return ParseInt32(text).value_or(0);
}

void Add(std::string& list, const std::string& item) {
  list += (list.empty() ? "" : ",") + item;
}

WebAnswer Json(std::string body) {
  return {.body = std::move(body), .headers = {{"Content-Type", "application/json"}}};
}

WebAnswer Error(int code, const std::string& message) {
  return Json(R"({"error":{"message":)" + Quoted(message) + R"(,"type":"error","code":)" +
              std::to_string(code) + R"(,"title":"Sorry","when":"now"}})");
}

// "item_group_config" for "ItemGroup".
std::string TableOf(std::string_view name) {
  std::string table;
  for (const char c : name) {
    if (c >= 'A' && c <= 'Z' && !table.empty()) table += '_';
    table += c;
  }
  return Lower(table) + "_config";
}

}  // namespace

// A request, taken apart.
struct GameServer::Call {
  explicit Call(const WebServer::Request& request) : isPost(request.method == "POST"), body(request.body) {
    const auto token = request.headers.find("token");
    if (token != request.headers.end()) this->token = token->second;
    const std::vector<std::string> halves = Split(request.target, "?");
    for (const std::string& part : Split(halves[0].substr(1), "/")) path.push_back(Unescape(part));
    if (halves.size() < 2) return;
    for (const std::string& pair : Split(halves[1], "&")) {
      const std::size_t equals = std::min(pair.find('='), pair.size() - 1);
      query[pair.substr(0, equals)] = Unescape(pair.substr(equals + 1));
    }
  }
  std::string Path(std::size_t index) const { return index < path.size() ? path[index] : ""; }
  std::string Asked(const std::string& key) const {
    const auto found = query.find(key);
    return found == query.end() ? "" : found->second;
  }

  bool isPost;
  std::string body, token;
  std::vector<std::string> path;
  Query query;
};

GameServer::GameServer(int port) : web(port) {
  web.SetHandler([this](const WebServer::Request& request) { return Handle(request); });
}

// ---- What tests ask and tell

void GameServer::SetFaults(std::function<Fault(const WebServer::Request&)> choose) {
  const std::lock_guard lock(mutex_);
  faults_ = std::move(choose);
}

std::map<std::string, std::string> GameServer::States(std::int64_t playerId) const {
  const std::lock_guard lock(mutex_);
  std::map<std::string, std::string> states;
  if (const auto player = players_.find(playerId); player != players_.end()) {
    for (const auto& [id, row] : player->second.states) states[id] = row.json;
  }
  return states;
}

void GameServer::SetState(std::int64_t playerId, const std::string& id, const std::string& json) {
  const std::lock_guard lock(mutex_);
  players_[playerId].states[id] = {json, NextChange()};
}

std::vector<std::int64_t> GameServer::Players() const {
  const std::lock_guard lock(mutex_);
  std::vector<std::int64_t> ids;
  for (const auto& [id, player] : players_) ids.push_back(id);
  return ids;
}

void GameServer::AddTeam(const std::string& id, const std::string& name, const std::string& countryId) {
  const std::lock_guard lock(mutex_);
  teams_[id] = {name, countryId};
}

int GameServer::TeamScore(const std::string& id) const {
  const std::lock_guard lock(mutex_);
  const auto team = teams_.find(id);
  return team == teams_.end() ? 0 : team->second.score;
}

// ---- Requests

// Later than any other, in texts that sort like the times that they name.
std::string GameServer::NextChange() {
  const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
  const auto ticks =
      std::chrono::duration_cast<std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>>(sinceUnix);
  lastChange_ = std::max(lastChange_ + 1, DateTime::FromUnix(0).Ticks() + ticks.count());
  return DateTime(lastChange_).Text("yyyy-MM-ddTHH:mm:ss.fffffff") + "Z";
}

WebAnswer GameServer::Handle(const WebServer::Request& request) {
  const std::lock_guard lock(mutex_);
  const Fault fault = faults_ ? faults_(request) : Fault::None;
  switch (fault) {
    case Fault::Refuse:
      return {.status = 500, .body = "out of order"};
    case Fault::Garble:
      return Json(R"({"playerData":[1,{"id":)");
    case Fault::LoseRequest:
      return {.drop = WebAnswer::Drop::BeforeAnswer};
    case Fault::Silence:
      return {.delay = std::chrono::hours(1)};
    default:
      break;
  }
  WebAnswer answer;
  try {
    answer = Answer(Call(request));
  } catch (const std::exception& error) {
    return {.status = 400, .body = error.what()};
  }
  if (fault == Fault::Late) answer.delay = lateness;
  if (fault == Fault::LoseAnswer) answer.drop = WebAnswer::Drop::BeforeAnswer;
  if (fault == Fault::CutAnswer) answer.drop = WebAnswer::Drop::WithinBody;
  return answer;
}

WebAnswer GameServer::Answer(const Call& call) {
  const std::string kind = call.Path(0);
  if (kind == "") return Json("\"connected\"");  // the check whether there is a connection
  if (kind == "version") return Json(R"({"version":"1.0"})");
  if (kind == "serverTime") return Json(R"({"serverTime":)" + Quoted(NextChange()) + "}");
  if (kind == "country") return Json(R"({"country":"FR"})");
  if (kind == "analytics") return Json("{}");
  if (kind == "players") return call.Path(1) == "login" ? Login(call) : AnswerPlayer(call);
  if (kind == "events") return AnswerEvent(call);
  if (kind == "teams") return AnswerTeam(call);
  if (kind == "admin" && call.isPost) {
    for (const auto& [_, row] : Parts(call.body))
      configs_[TableOf(call.Path(2))][Value(row, "id")] = {row, NextChange()};
    return Json("{}");
  }
  return {.status = 404};
}

std::int64_t GameServer::AddPlayer() {
  players_[++lastPlayer_].created = NextChange();
  return lastPlayer_;
}

WebAnswer GameServer::Login(const Call& call) {
  std::int64_t id = ParseInt64(call.Asked("playerId")).value_or(0);
  if (id == 0) id = AddPlayer();
  const auto player = players_.find(id);
  if (player == players_.end()) return Error(500, "User not foundPlayer not found");
  const std::string token = "token-" + std::to_string(++lastToken_);
  player->second.tokens.insert(token);
  return Json(R"({"playerId":)" + std::to_string(id) + R"(,"token":)" + Quoted(token) + "}");
}

WebAnswer GameServer::AnswerPlayer(const Call& call) {
  const std::int64_t id = ParseInt64(call.Path(1)).value_or(0);
  const auto found = players_.find(id);
  if (found == players_.end()) return Error(500, "User not foundPlayer not found");
  if (!found->second.tokens.contains(call.token)) return {.status = 401, .body = "log in first"};
  const std::string what = call.Path(2);
  if (what == "socialstate") return Connect(call, id);
  if (what == "refreshRelationships") return Json("{}");
  if (what == "realtionshipsScore") return Json("[]");
  if (!what.empty()) return {.status = 404};
  return call.isPost ? SyncData(call, found->second) : GetData(call, found->second);
}

WebAnswer GameServer::GetData(const Call& call, Player& player) {
  const auto changed = [](const Rows& rows, const std::string& since) {
    std::string list;
    for (const auto& [id, row] : rows) {
      if (row.change > since) Add(list, row.json);
    }
    return list;
  };
  const auto tables = [&](const std::map<std::string, Rows>& all, const std::string& since) {
    std::string object;
    for (const auto& [name, rows] : all) {
      const std::string list = changed(rows, since);
      if (!list.empty()) Add(object, Quoted(name) + ":[" + list + "]");
    }
    return "{" + object + "}";
  };
  std::string states;
  for (const auto& [id, row] : player.states) {
    if (row.change > call.Asked("lastStateUpdate")) Add(states, Quoted(id) + ":" + row.json);
  }
  player.maxProgress = std::max(player.maxProgress, Number(call.Asked("maxProgress")));
  const std::string now = Quoted(NextChange());
  return Json(R"({"lastStateUpdate":)" + now + R"(,"lastConfigUpdate":)" + now +
              R"(,"lastSharedStateUpdate":)" + now + R"(,"createdDate":)" + Quoted(player.created) +
              R"(,"maxProgress":)" + std::to_string(player.maxProgress) + R"(,"gameData":)" +
              tables(configs_, call.Asked("lastConfigUpdate")) + R"(,"sharedData":)" +
              tables(player.tables, call.Asked("lastSharedUpdate")) + R"(,"playerData":{)" + states +
              // A new player may have played for long without a server.
              R"(},"runFullSync":)" + (player.states.empty() ? "true" : "false") + "}");
}

WebAnswer GameServer::SyncData(const Call& call, Player& player) {
  const std::string now = NextChange();
  for (const auto& [kind, json] : Parts(call.body)) {
    for (const auto& [name, value] : Parts(json)) {
      if (kind == "playerData") player.states[name] = {value, now};
      if (kind != "listStateData") continue;
      for (const auto& [_, row] : Parts(value)) player.tables[name][Value(row, "id")] = {row, now};
    }
  }
  player.maxProgress = std::max(player.maxProgress, Number(call.Asked("maxProgress")));
  return Json(R"({"lastStateUpdate":)" + Quoted(now) + R"(,"lastSharedStateUpdate":)" + Quoted(now) +
              R"(,"serverTime":)" + Quoted(now) + R"(,"maxProgress":)" + std::to_string(player.maxProgress) +
              "}");
}

WebAnswer GameServer::Connect(const Call& call, std::int64_t playerId) {
  const std::string account = call.Asked("type") + "/" + call.Asked("id");
  // Whoever is known by another account there asks for somebody else.
  if (!accounts_.contains(account)) accounts_[account] = call.isPost ? playerId : AddPlayer();
  const std::int64_t owner = accounts_[account];
  players_[owner].name = call.Asked("playerName");
  return Json(R"({"playerId":)" + Quoted(std::to_string(owner)) + R"(,"socialState":{}})");
}

// ---- Events

WebAnswer GameServer::AnswerEvent(const Call& call) {
  const std::string event = call.Path(1);
  if (call.isPost) {
    const auto player = players_.find(ParseInt64(call.Path(3)).value_or(0));
    if (player == players_.end()) return {.status = 404};
    const std::string row = R"({"id":)" + Quoted(event) + R"(,"score":0,"progressionIndex":0,"playerName":)" +
                            Quoted(call.Asked("playerName")) + R"(,"bucket":1,"isConcluded":false})";
    player->second.tables["event_state"][event] = {row, NextChange()};
    return Json(row);
  }
  struct Entry {
    int score;
    std::string player, name;
  };
  std::vector<Entry> entries;
  for (const auto& [id, player] : players_) {
    const auto table = player.tables.find("event_state");
    if (table == player.tables.end() || !table->second.contains(event)) continue;
    const std::string& row = table->second.at(event).json;
    entries.push_back({Number(Value(row, "score")), std::to_string(id), Value(row, "playerName")});
  }
  std::ranges::stable_sort(entries, std::greater(), &Entry::score);
  std::string list;
  int rank = 0;
  for (const Entry& entry : entries) {
    Add(list, R"({"playerId":)" + entry.player + R"(,"score":)" + std::to_string(entry.score) +
                  R"(,"rank":)" + std::to_string(++rank) + R"(,"playerName":)" + Quoted(entry.name) + "}");
  }
  if (call.Path(5) == "top") return Json(R"({"topLeaderboard":[)" + list + "]}");
  const auto above = std::ranges::count_if(
      entries, [&](const Entry& entry) { return entry.score > Number(call.Asked("score")); });
  return Json(R"({"rank":)" + std::to_string(above + 1) + R"(,"neighborsLeaderboard":[)" + list + "]}");
}

// ---- Teams

// As a team describes itself, or as the lists have it.
std::string GameServer::TeamJson(const std::string& id, bool isListed) const {
  const Team& team = teams_.at(id);
  const std::string info = R"({"id":)" + Quoted(id) + R"(,"name":)" + Quoted(team.name) +
                           R"(,"fansCount":0,"countryId":)" + Quoted(team.countryId) + R"(,"assets":[]})";
  if (!isListed) return info;
  return R"({"id":)" + Quoted(id) + R"(,"teamInfo":)" + info + R"(,"fansCount":0,"score":)" +
         std::to_string(team.score) + R"(,"rankChange":0,"properties":[]})";
}

std::string GameServer::MemberJson(std::int64_t playerId) const {
  const Player& player = players_.at(playerId);
  return R"({"teamInfo":)" + TeamJson(player.team, false) + R"(,"id":)" + std::to_string(playerId) +
         R"(,"score":)" + std::to_string(player.score) + R"(,"fansCount":0,"playerName":)" +
         Quoted(player.name) + R"(,"playerImage":)" + Quoted(player.image) + "}";
}

WebAnswer GameServer::AnswerTeam(const Call& call) {
  const std::string id = call.Path(1), what = call.Path(2);
  if (call.path.size() == 1 || id == "leaderboard") {
    if (call.isPost) {
      const std::string added = std::to_string(teams_.size() + 1);
      teams_[added] = {Value(call.body, "name"), ""};
      return Json(TeamJson(added, true));
    }
    std::string list;
    for (const auto& [team, data] : teams_) {
      if (Lower(data.name).starts_with(Lower(call.Asked("query")))) Add(list, TeamJson(team, true));
    }
    return Json("[" + list + "]");
  }
  if (what == "top") return Json(R"({"topPlayers":[],"topTeams":[)" + (id.empty() ? "" : Quoted(id)) + "]}");
  if (what == "leaderboard") {
    std::string list;
    for (const auto& [player, data] : players_) {
      if (!id.empty() && data.team == id) Add(list, MemberJson(player));
    }
    return Json("[" + list + "]");
  }
  const auto team = teams_.find(id);
  if (team == teams_.end()) return {.status = 404, .body = "there is no team " + id};
  if (what.empty()) return Json(TeamJson(id, true));
  const auto player = std::ranges::find_if(
      players_, [&](const auto& entry) { return entry.second.tokens.contains(call.token); });
  if (player == players_.end()) return {.status = 401, .body = "log in first"};
  if (what == "score") {
    team->second.score += Number(call.Asked("score"));
    return Json(R"({"score":)" + std::to_string(team->second.score) + "}");
  }
  player->second.team = id;
  player->second.name = call.Asked("playerName");
  player->second.image = call.Asked("playerImage");
  return Json(MemberJson(player->first));
}

}  // namespace engine
