// The base of the models over the config tables: read only, and loaded anew when the server has sent other
// rows.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "data/IGameDB.h"
#include "engine/injection/Inject.h"
#include "foundation/CoreLogger.h"
#include "foundation/SequenceExtensions.h"
#include "kernel/ModelSignals.h"

namespace Orvane {

template <class TConfigData>
class ConfigModel : public Injectable {
 public:
  void OnInjected() override { Init(); }

  void Init() {
    class_ = ClassName(*this);
    loggerModule_ = CoreLogger::RegisterModule(class_);
    Load();
    syncConfigsSignal_->AddListener(this, &ConfigModel::OnConfigSync);
  }

  // Copies, in table order.
  ListOf<TConfigData> GetAllConfigs() const { return Clone(configs_); }

  // A copy of the first row with that id. Throws AssertionFailed when there is none.
  std::shared_ptr<TConfigData> GetConfig(const std::string& id) const {
    const auto config = Find(id);
    Debugger::Assert(config != nullptr,
                     class_ + ".GetConfig(id) - Request for config data with illegal id: " + id);
    return config->Clone();
  }

 protected:
  bool Load() {
    configs_ = gameDB_->LoadConfig<TConfigData>();
    std::string line = Format("LOAD CONFIG ({0}) got {1} configs:", class_, configs_.size());
    for (std::size_t i = 0; i < std::min(configs_.size(), kMaxLogItems); ++i)
      line += "\n" + configs_[i]->ToLogString();
    if (configs_.size() > kMaxLogItems) {
      line += Format("\n.... (Reached maximum items to display. Displayed {0} items out of {1})",
                     kMaxLogItems, configs_.size());
    }
    CoreLogger::LogInfo(loggerModule_, line);
    return true;
  }

  void OnConfigSync(const std::vector<std::string>& affectedTables) {
    if (std::ranges::count(affectedTables, TConfigData().GetTableName()) > 0) Load();
  }

  // The first row for which the condition holds, itself, or none.
  template <class Condition>
  std::shared_ptr<TConfigData> FindWhere(Condition condition) const {
    return FirstWhere(configs_, condition);
  }
  std::shared_ptr<TConfigData> Find(const std::string& id) const {
    return FindWhere([&](const TConfigData& config) { return config.GetId() == id; });
  }

  // A member of the first row with that id; its type's default when there is none.
  template <class Value>
  Value ValueOf(const std::string& id, Value TConfigData::*member) const {
    const auto config = Find(id);
    return config ? (*config).*member : Value();
  }

  // The rows themselves in the order of a member; equal ones stay in table order.
  template <class Key>
  ListOf<TConfigData> SortedBy(Key key) const {
    ListOf<TConfigData> sorted = configs_;
    std::ranges::stable_sort(sorted, {}, [&](const auto& config) { return (*config).*key; });
    return sorted;
  }

  Inject<IGameDB> gameDB_{this};
  Inject<SyncConfigsSignal> syncConfigsSignal_{this};
  std::string class_;
  int loggerModule_ = 0;
  ListOf<TConfigData> configs_;

 private:
  static constexpr std::size_t kMaxLogItems = 25;
};

}  // namespace Orvane
