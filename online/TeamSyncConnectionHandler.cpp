/*
 * Turns a kind of team request and its subject into a ServerRequest. SendRequest gives Send a
 * builder instead of a finished request; when it runs, Build chooses the path and body by kind.
 * Most details come from the subject, but the player's name and picture, and the team whose score
 * rises, are read from the state models at that moment.
 */
#include "online/TeamSyncConnectionHandler.h"

#include <utility>

#include "data/SocialStateModel.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"

namespace Orvane {
namespace {

std::string Team(const TeamData& team) {
  return "teams/" + InPath(team.id.value_or(""));
}

}  // namespace

Routine TeamSyncConnectionHandler::SendRequest(TeamRequestType type, Answer callback, Subject subject) {
  // The builder owns its copy of the subject, so it does not depend on the caller's variables when
  // Send runs it.
  return Send(
      EnumName(type), [this, type, subject = std::move(subject)] { return Build(type, subject); },
      std::move(callback));
}

ServerRequest TeamSyncConnectionHandler::Build(TeamRequestType type, const Subject& subject) const {
  using enum TeamRequestType;
  const TeamData& team = subject.team;
  switch (type) {
    case AddTeam:
      return BuildAddTeamRequest(team);
    case JoinTeam:
      return BuildJoinTeamRequest(team);
    case GetTeamsByName:
      return {.name = "GetTeamsByNameRequest", .path = "teams?query=" + EscapeForm(subject.name)};
    case GetTeamLeaderboard:
      return {.name = "GetTopTeamsRequest", .path = Format("teams/leaderboard?rankChange={0}", subject.flag)};
    case GetPlayersLeaderboard:
      return {.name = "GetTopPlayersRequest", .path = Team(team) + "/leaderboard"};
    case GetTop: {
      // Without team info or a country the parameter is still sent, with an empty value.
      const std::string country = team.teamInfo ? team.teamInfo->countryId.value_or("") : "";
      return {.name = "GetTopRequest", .path = Team(team) + "/top?country=" + InQuery(country)};
    }
    case GetTeam:
      return {.name = "GetTeamRequest", .path = Team(team)};
    case UpdateScore:
      return BuildUpdateScoreRequest(subject.score);
  }
  // Each enumerator returns above, so this is reached by a value outside the enum.
  throw BadPathValue("There is no request of this kind");
}

ServerRequest TeamSyncConnectionHandler::BuildAddTeamRequest(const TeamData& team) const {
  return {.name = "AddTeamRequest",
          .path = "teams" + AboutPlayer(),
          .body = ToJson(team, JsonStyle::Ascii),
          .loggedBody = "",
          .isSecret = true};
}

ServerRequest TeamSyncConnectionHandler::BuildJoinTeamRequest(const TeamData& team) const {
  // The path and query say everything, so the body carries nothing of its own.
  return {.name = "JoinTeamRequest",
          .path = Team(team) + "/players" + AboutPlayer(),
          .body = kEmptyBody,
          .loggedBody = "",
          .isSecret = true};
}

ServerRequest TeamSyncConnectionHandler::BuildUpdateScoreRequest(int score) const {
  return {.name = "UpdateScoreRequest",
          .path = "teams/" + InPath(teamStateModel_->GetTeamId().value_or("")) +
                  "/score?score=" + std::to_string(score),
          .body = kEmptyBody,
          .loggedBody = ""};
}

std::string TeamSyncConnectionHandler::AboutPlayer() const {
  const auto image = socialStateModel_->GetProfileImage();
  // Begins with "?", so it can follow only a path that has no query yet. A missing name or picture
  // leaves its parameter empty.
  return "?playerName=" + EscapeForm(socialStateModel_->GetPlayerName().value_or("")) +
         "&playerImage=" + EscapeForm(image ? image->value : "");
}

}  // namespace Orvane
