// The base of the models that keep one record in memory and in one row. Each is a singleton of the container,
// which loads it when it is first asked for.
//
// A subclass changes "data_" by Set, or calls Save after it. Both write the whole record at once.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "data/IGameDB.h"
#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "kernel/ModelSignals.h"

namespace Orvane {

template <class TStateData>
class StateModel : public Injectable {
 public:
  void OnInjected() override { Init(); }

  virtual void Init() {
    class_ = ClassName(*this);
    logger_.Info("Name is " + class_);
    Load();
    ValidateInit();
    syncStateSignal_->AddListener(this, &StateModel::OnStateSync);
  }

  // Independent of the model's own record.
  std::shared_ptr<TStateData> GetState() const { return data_->Clone(); }

 protected:
  // A row that is missing or cannot be read leaves the record that is there, and at the start one with
  // defaults.
  bool Load() {
    auto loaded = gameDB_->LoadState<TStateData>();
    if (loaded) {
      data_ = std::move(loaded);
      isLoaded_ = true;
      logger_.Info("LOAD STATE (" + class_ + ") " + data_->ToLogString());
      return true;
    }
    logger_.Error("Loaded empty data for : " + class_);
    if (!data_) data_ = std::make_shared<TStateData>();
    return false;
  }

  // Once after the first load: for filling in and mending.
  virtual bool ValidateInit() { return true; }

  // Changes a member of the record and saves it.
  template <class Value>
  bool Set(Value& member, std::type_identity_t<Value> value) {
    member = std::move(value);
    return Save();
  }
  // True once the record is on the disk. It will be uploaded.
  bool Save() { return gameDB_->UpdateState(data_->GetStateName(), ToJson(*data_)); }

  virtual void OnStateSync(const std::vector<std::string>& affectedStateIds) {
    if (std::ranges::count(affectedStateIds, TStateData().GetStateName()) == 0) return;
    Load();
    PerformAfterSync();
  }

  // After the server has replaced the record.
  virtual void PerformAfterSync() {}

  Inject<IGameDB> gameDB_{this};
  Inject<SyncStatesSignal> syncStateSignal_{this};
  Logger& logger_ = Log::Main();
  std::string class_;
  std::shared_ptr<TStateData> data_;
  bool isLoaded_ = false;  // else it is one with defaults
};

}  // namespace Orvane
