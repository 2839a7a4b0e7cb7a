/*
 * Asks the server about teams and gives typed answers as promises. The public requests create a
 * promise, pass it to Ask, directly or through AskWithCountry, and return at once; Ask's callback
 * later reads the JSON, checks it with IsWhole and settles the promise. Joining a team writes the
 * answer to the team state, while replies with a team's score pass through
 * NotifyTeamScoreIsUpdated, which stores and announces it. OnInjected must run before the reset
 * time is asked for, as it reads the configured hour.
 */
#include "online/TeamSyncService.h"

#include <optional>
#include <utility>

#include "data/GeneralParameterConfigModel.h"
#include "data/ServerTime.h"
#include "engine/core/Number.h"
#include "foundation/CoreLogger.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/StringLoggingExtensions.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/ModelSignals.h"
#include "network/RegionalService.h"
#include "online/TeamRecords.h"

namespace Orvane {

// The team's new score, as the server sends it.
struct TeamScore {
  // Optional, so that a score of 0 can be told from a reply without one, which IsWhole refuses.
  std::optional<int> score;

  void Members(MemberList& list) { list("score", score); }
};

namespace {

using Result = ConnectionHandler::RequestResult;
using Type = TeamSyncConnectionHandler::TeamRequestType;

constexpr char kTeamScore[] = "TeamScore";  // the last one that the server has told

const std::string& TeamTag() {
  // Built at first use and then kept, so the reference stays valid between calls.
  static const std::string tag = Bold(Colored("TeamSyncService", Colors::teal));
  return tag;
}

// Whose answer it is, for the log.
const char* HandlerOf(Type type) {
  using enum Type;
  switch (type) {
    case GetTeamsByName:
      return "HandleGetTeamsByNameResponse";
    case GetTeamLeaderboard:
      return "HandleGetTopTeamsResponse";
    case GetPlayersLeaderboard:
      return "HandleGetTopPlayersResponse";
    case GetTop:
      return "HandleRefreshTopIdsResponse";
    case GetTeam:
      return "HandleGetTeamDataResponse";
    case UpdateScore:
      return "HandleUpdateTeamScoreResponse";
    case JoinTeam:
    case AddTeam:
      break;
  }
  return "HandleJoinTeamResponse";
}

// What must be there for a reply to be of use. Lists may have gaps, which are closed.
template <class T>
bool IsWhole(ListOf<T>& list) {
  // An empty list is a full answer too: [a, null, b] becomes [a, b], and [null] becomes [].
  std::erase(list, nullptr);
  return true;
}
bool IsWhole(const TeamScore& reply) {
  return reply.score.has_value();
}
// Being no template, this overload wins over the general one below for a single TeamStateData. It
// keeps a reply without a team id from reaching SetState in JoinTeam.
bool IsWhole(const std::shared_ptr<TeamStateData>& member) {
  return member && member->teamInfo && !member->teamInfo->id.value_or("").empty();
}
template <class T>
bool IsWhole(const std::shared_ptr<T>& reply) {
  // A reply of JSON null can be read without error and still leave nothing to hand on.
  return reply != nullptr;
}

// Texts that are no time of day count as midnight.
TimeSpan ReadTimeOfDay(const std::string& text) {
  const auto time = TimeSpan::Parse(text);
  // 06:30:00 is kept; a negative span, or one of a whole day or more, becomes midnight.
  return time && *time >= TimeSpan() && *time < TimeSpan::FromDays(1) ? *time : TimeSpan();
}

}  // namespace

void TeamSyncService::OnInjected() {
  CoreLogger::RegisterModule(TeamTag());
  // Read once, so a later change of the parameter does not move the reset until this runs again.
  resetTime_ = ReadTimeOfDay(generalParameterConfigModel_->GetString("TeamsResetTime", "00:00:00"));
}

// ---- Asking the server

template <class Reply>
void TeamSyncService::Ask(Handler& handler, Type type, const Handler::Subject& subject,
                          const Promise<Reply>& answer) {
  // The callback holds the type and the promise but not the service, so it can settle the answer
  // without it.
  routineRunner_->StartRoutine(handler.SendRequest(
      type,
      [type, answer](Result result, const std::string& text) {
        // Answers name players: they are for developers.
        CoreLogger::LogDebug(
            TeamTag(), Format("{0} (result={1})\nresponse={2}", HandlerOf(type), EnumName(result), text));
        if (result != Result::Ok) return answer.Reject(text);
        Reply reply{};
        // This text stands when the JSON can be read but IsWhole refuses it. The order in the
        // condition matters too: IsWhole looks at the reply only after a successful read.
        std::string error = "The server's answer is incomplete";
        const bool isRead = ReadJson(text, KindOf<Reply>(), &reply, error) && IsWhole(reply);
        isRead ? answer.Resolve(reply) : answer.Reject(error);
      },
      subject));
}

template <class Reply>
void TeamSyncService::AskWithCountry(std::shared_ptr<Handler> handler, Type type, bool flag,
                                     const Promise<Reply>& answer) {
  // The request waits for the country code; if that fails, nothing is sent and the error goes to
  // the caller. The callback keeps the service and the handler alive over the wait.
  regionalService_->GetCountryCode()
      .Then([self = Shared(this), handler, type, flag, answer](const std::string& code) {
        Log::Info("CountryCode :" + code);
        self->Ask(*handler, type, {.team = self->CreateTeamData(code), .flag = flag}, answer);
      })
      .OnError([answer](const std::string& error) { answer.Reject(error); });
}

TeamData TeamSyncService::CreateTeamData(const std::string& /*countryCode*/) const {
  TeamData team;
  team.id = teamStateModel_->GetTeamId();
  // Writes through teamInfo unchecked, and so relies on a new TeamData having one.
  team.teamInfo->countryId = teamStateModel_->GetTeamCountry();
  return team;
}

// ---- Lists

Promise<ListOf<TeamData>> TeamSyncService::GetTeamsByName(const std::string& namePrefix) {
  // Copies of a promise share one outcome: Ask settles its copy, and the caller sees it through
  // the one returned.
  const Promise<ListOf<TeamData>> teams;
  Ask(*connectionHandler_, Type::GetTeamsByName, {.name = namePrefix}, teams);
  return teams;
}

Promise<ListOf<TeamData>> TeamSyncService::GetTopTeams(bool calcRankChanges) {
  const Promise<ListOf<TeamData>> teams;
  AskWithCountry(topTeamsConnectionHandler_, Type::GetTeamLeaderboard, calcRankChanges, teams);
  return teams;
}

Promise<ListOf<TeamStateData>> TeamSyncService::GetTeamTopPlayers() {
  const Promise<ListOf<TeamStateData>> players;
  Ask(*connectionHandler_, Type::GetPlayersLeaderboard, {.team = CreateTeamData("")}, players);
  return players;
}

Promise<std::shared_ptr<TopData>> TeamSyncService::RefreshTopIds() {
  const Promise<std::shared_ptr<TopData>> ids;
  // Without a team there is no id for the path, so the promise is rejected before the server is
  // asked.
  if (teamStateModel_->PlayerHasATeam()) {
    AskWithCountry(connectionHandler_, Type::GetTop, false, ids);
  } else {
    ids.Reject("Error : Attempted to refresh the top ids before a team was joined");
  }
  return ids;
}

// ---- One team

Promise<std::shared_ptr<TeamStateData>> TeamSyncService::JoinTeam(const std::string& teamId) {
  const Promise<std::shared_ptr<TeamStateData>> joined;
  // Before all others who wait for it.
  joined.Then([self = Shared(this)](const std::shared_ptr<TeamStateData>& state) {
    self->teamStateModel_->SetState(state);
  });
  Handler::Subject subject;
  // An empty id would leave a gap in the path; this way it reads "teams/0/players".
  subject.team.id = teamId.empty() ? "0" : teamId;
  Ask(*connectionHandler_, Type::JoinTeam, subject, joined);
  return joined;
}

Promise<std::shared_ptr<TeamData>> TeamSyncService::GetTeamData(const std::string& teamId) {
  // Two promises, because a failure must reach the caller in another form than the server's. The
  // inner one takes the raw answer, the outer one is returned.
  const Promise<std::shared_ptr<TeamData>> team, reply;
  reply
      .Then([self = Shared(this), team](const std::shared_ptr<TeamData>& found) {
        // Stored and announced first, so whoever receives the team finds the kept score up to
        // date.
        self->NotifyTeamScoreIsUpdated(found->score);
        team.Resolve(found);
      })
      .OnError([team](const std::string&) {
        // The rejection carries the last stored score as text, such as "1250", or "0" when none
        // was stored; the server's error is dropped.
        team.Reject(std::to_string(QvPlayerPrefs::GetValue(kTeamScore, 0)));
      });
  Handler::Subject subject;
  subject.team.id = teamId;
  Ask(*notificationConnectionHandler_, Type::GetTeam, subject, reply);
  return team;
}

Promise<int> TeamSyncService::UpdateTeamScore(int scoreToAdd) {
  const Promise<int> score;
  if (!teamStateModel_->PlayerHasATeam()) {
    score.Reject("Error : Attempted to update team score before a team was joined");
    return score;
  }
  const Promise<TeamScore> reply;
  reply
      .Then([self = Shared(this), score](const TeamScore& updated) {
        // The score can be read without a check, because Ask rejects replies that lack it. It is
        // the team's new total, whereas scoreToAdd is the increase.
        self->NotifyTeamScoreIsUpdated(*updated.score);
        score.Resolve(*updated.score);
      })
      .OnError([score](const std::string& error) { score.Reject(error); });
  Ask(*topTeamsConnectionHandler_, Type::UpdateScore, {.score = scoreToAdd}, reply);
  return score;
}

void TeamSyncService::NotifyTeamScoreIsUpdated(int score) {
  // Saved before the signal, so a listener that reads the stored value gets the new one.
  QvPlayerPrefs::SetValue(kTeamScore, score);
  teamScoreUpdatedSignal_->Dispatch(score);
}

TimeSpan TeamSyncService::TimeUntilNextTeamScoreReset() {
  const DateTime now = serverTime_->GetLocalTime().ToUtc();
  const DateTime today = now.Date() + resetTime_;
  // With a reset at 06:00, 05:00 gives one hour and 07:00 gives 23. At exactly 06:00 the result is
  // zero, since only a later time moves on to tomorrow.
  return (now > today ? today + TimeSpan::FromDays(1) : today) - now;
}

}  // namespace Orvane
