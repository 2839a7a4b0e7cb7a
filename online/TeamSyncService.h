#pragma once

#include <memory>
#include <string>

#include "engine/injection/Inject.h"
#include "online/ITeamSyncService.h"
#include "online/TeamSyncConnectionHandler.h"

namespace Orvane {

class GeneralParameterConfigModel;
class IRoutineRunner;
class RegionalService;
class ServerTime;
struct TeamScoreUpdatedSignal;

class TeamSyncService : public Injectable, public ITeamSyncService {
 public:
  void OnInjected() override;

  Promise<ListOf<TeamData>> GetTeamsByName(const std::string& namePrefix) override;
  Promise<ListOf<TeamData>> GetTopTeams(bool calcRankChanges) override;
  Promise<ListOf<TeamStateData>> GetTeamTopPlayers() override;
  Promise<std::shared_ptr<RankChange>> CheckRankChanges() override { return {}; }
  Promise<std::shared_ptr<TopData>> RefreshTopIds() override;
  Promise<std::shared_ptr<TeamStateData>> JoinTeam(const std::string& teamId) override;
  Promise<std::shared_ptr<TeamData>> GetTeamData(const std::string& teamId) override;
  Promise<int> UpdateTeamScore(int scoreToAdd) override;
  TimeSpan TimeUntilNextTeamScoreReset() override;

  // The player's team, as requests name it.
  TeamData CreateTeamData(const std::string& countryCode) const;
  void NotifyTeamScoreIsUpdated(int score);

 private:
  using Handler = TeamSyncConnectionHandler;
  using Type = Handler::TeamRequestType;

  // The answer fails when the server refuses, and when it sends something else than a Reply.
  template <class Reply>
  void Ask(Handler& handler, Type type, const Handler::Subject& subject, const Promise<Reply>& answer);
  // The same for the player's own team, once it is known in which country the player is.
  template <class Reply>
  void AskWithCountry(std::shared_ptr<Handler> handler, Type type, bool flag, const Promise<Reply>& answer);

  Inject<TeamStateModel> teamStateModel_{this};
  // Long lists must not keep a search waiting.
  Inject<TeamSyncConnectionHandler> connectionHandler_{this};
  Inject<TeamSyncConnectionHandler> notificationConnectionHandler_{this};
  Inject<TeamSyncConnectionHandler> topTeamsConnectionHandler_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<RegionalService> regionalService_{this};
  Inject<ServerTime> serverTime_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<TeamScoreUpdatedSignal> teamScoreUpdatedSignal_{this};

  TimeSpan resetTime_;  // of the day, in UTC
};

}  // namespace Orvane
