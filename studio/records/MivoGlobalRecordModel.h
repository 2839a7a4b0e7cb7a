// What is kept of the player: amounts and levels, countdowns, what a lock needs to know, and here the
// studio's own record of the player, and a free store of values by name. Every write saves the record.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "data/StateModel.h"
#include "studio/Studio.h"

namespace Orvane {
class DataElement;
class DataObject;
}  // namespace Orvane

namespace Tamsel {

// The group of the player in a comparison of two versions.
enum class GPType { None, Test_A, Test_B };
BOOST_DESCRIBE_ENUM(GPType, None, Test_A, Test_B)

class MivoGlobalRecordData : public Stored<MivoGlobalRecordData, IStateData> {
 public:
  int mGameDuration = 0;  // minutes
  int mSessionNumber = 0;
  bool mFirstTimeFlowOver = false;
  int mFunnelSceneCount = 0;
  GPType curLocalGpType = GPType::None;
  GPType curGpType = GPType::None;
  std::string SaveStr;  // the free store, as JSON

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "MivoRecordState"; }
  std::string ToLogString() const override { return "MivoRecordState"; }
};

class MivoGlobalRecordModel : public StateModel<MivoGlobalRecordData> {
 public:
  // Minutes played.
  int GameDuration() const { return data_->mGameDuration; }
  void SetGameDuration(int minutes) { Set(data_->mGameDuration, minutes); }
  // How often the game was started.
  int SessionNumber() const { return data_->mSessionNumber; }
  void SetSessionNumber(int count) { Set(data_->mSessionNumber, count); }
  // The tutorial has ended.
  bool FirstTimeFlowOver() const { return data_->mFirstTimeFlowOver; }
  void SetFirstTimeFlowOver(bool isOver) { Set(data_->mFirstTimeFlowOver, isOver); }
  int FunnelSceneCount() const { return data_->mFunnelSceneCount; }
  void SetFunnelSceneCount(int count) { Set(data_->mFunnelSceneCount, count); }
  GPType CurGPType() const { return data_->curGpType; }
  void SetCurGPType(GPType type) { Set(data_->curGpType, type); }
  GPType CurLocalGPType() const { return data_->curLocalGpType; }
  void SetCurLocalGPType(GPType type) { Set(data_->curLocalGpType, type); }

  // ---- The free store. A value is read as the kind that it was written as; another kind throws.

  DataObject JsData();
  void SetData(const std::string& key, bool value);
  void SetData(const std::string& key, int value);
  void SetData(const std::string& key, float value);
  void SetData(const std::string& key, const std::string& value);
  void SetData(const std::string& key, const char* value);
  // Saves the store after a change of JsData.
  void StateSave();

  bool HasKey(const std::string& key);
  // False, 0 and empty when the key is missing.
  bool GetBool(const std::string& key);
  int GetInt(const std::string& key);
  float GetFloat(const std::string& key);
  std::string GetString(const std::string& key);

 protected:
  bool ValidateInit() override;
  // The server's record brings a store of its own.
  void PerformAfterSync() override {
    store_.reset();
    ValidateInit();
  }

 private:
  void Keep(const std::string& key, const DataElement& value);

  std::shared_ptr<DataObject> store_;  // parsed when it is first needed
};

}  // namespace Tamsel
