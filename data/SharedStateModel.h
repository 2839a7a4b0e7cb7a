// The base of the models that keep a table of records which the game server has as well.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "data/IGameDB.h"
#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "foundation/SequenceExtensions.h"
#include "kernel/ModelSignals.h"

namespace Orvane {

template <class TSharedStateData>
class SharedStateModel : public Injectable {
 public:
  void OnInjected() override { Init(); }

  virtual void Init() {
    class_ = ClassName(*this);
    gameDB_->RegisterAndInitSharedState(TSharedStateData().GetTableName());
    Load();
    ValidateInit();
    syncSharedStateSignal_->AddListener(this, &SharedStateModel::OnSharedStateSync);
  }

  // Copies, in table order.
  ListOf<TSharedStateData> GetAllSharedState() const { return Clone(items_); }

  // A copy of the first record with that id, or none.
  virtual std::shared_ptr<TSharedStateData> GetSharedStateItem(const std::string& id) const {
    const auto item = Find(id);
    return item ? item->Clone() : nullptr;
  }

 protected:
  // Every load makes new records. Whoever still holds an old one may change and save it all the same.
  bool Load() {
    items_ = gameDB_->LoadSharedState<TSharedStateData>();
    std::string line = Format("LOAD SHAREDSTATE ({0}) got {1} sharedStates:", class_, items_.size());
    for (const auto& item : items_) line += "\n" + item->ToLogString();
    Log::Info(line);
    return true;
  }

  // After the first load.
  virtual bool ValidateInit() { return true; }
  // After the server has replaced rows.
  virtual bool ValidateAfterSync() { return true; }

  // Updates or adds the record's row, to be uploaded, and loads the table again. False, with nothing changed,
  // when that fails.
  bool Save(const TSharedStateData& shared) { return gameDB_->UpdateSharedState(shared) && Load(); }

  // By value: the caller's may be the list's own, which moves.
  bool DeleteSharedState(std::shared_ptr<TSharedStateData> shared) {
    if (const auto item = std::ranges::find(items_, shared); item != items_.end()) items_.erase(item);
    return gameDB_->DeleteSharedState(*shared);
  }

  void OnClearSharedState() {
    items_.clear();
    gameDB_->ClearSharedStateData<TSharedStateData>();
  }

  void OnSharedStateSync(const std::vector<std::string>& affectedTables) {
    if (std::ranges::count(affectedTables, TSharedStateData().GetTableName()) == 0) return;
    Load();
    ValidateAfterSync();
  }

  // The record itself, or none.
  std::shared_ptr<TSharedStateData> Find(const std::string& id) const {
    return FirstWhere(items_, [&](const TSharedStateData& item) { return item.GetId() == id; });
  }

  const std::string& Tag() const { return class_; }

  Inject<IGameDB> gameDB_{this};
  Inject<SyncSharedStateSignal> syncSharedStateSignal_{this};
  std::string class_;
  ListOf<TSharedStateData> items_;
};

}  // namespace Orvane
