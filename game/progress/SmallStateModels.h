// The shell's records of a single value or list.
#pragma once

#include <string>

#include "data/StateModel.h"
#include "game/Game.h"
#include "studio/records/MivoLockableStateModel.h"

namespace Game {

class GameTimeRecordData : public Stored<GameTimeRecordData, IStateData> {
 public:
  IsoDate recordTime;

  void Members(MemberList& list) override { list("recordTime", recordTime); }
  std::string GetStateName() const override { return "GameTimeRecordState"; }
  std::string ToLogString() const override { return "GameRecordState: id="; }
};

// When the ranking was last open.
class GameTimeRecordStateModel : public StateModel<GameTimeRecordData> {
 public:
  DateTime RecordTime() const { return data_->recordTime; }
  void SetRecordTime(DateTime time) { Set(data_->recordTime, time); }
};

class CategoryRVData : public StoredLockableState<CategoryRVData> {
 public:
  std::string GetStateName() const override { return "CategoryRVData"; }
};

// The categories of clothes and makeup that the player has opened.
class CategoryRVStateModel : public MivoLockableStateModel<CategoryRVData> {};

}  // namespace Game
