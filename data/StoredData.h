// Records in the local database, each stored as one JSON text. There are three kinds, and a model for each:
//
//   state         one record in one row, such as the player's currencies        StateModel
//   shared state  a table of records that the game server has as well           SharedStateModel
//   config        a table of records that ship with the game or come from it    ConfigModel
//
// What a model hands out is a copy, unless it says that it is the record itself.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Record.h"
#include "foundation/Foundation.h"
#include "foundation/Lists.h"

namespace Orvane {

// Records and the parts of records are shared: whoever holds one sees its later changes.
template <class T>
using ListOf = std::vector<std::shared_ptr<T>>;

class IStateData : public Record {
 public:
  // The id of its row, the same for all records of the class.
  virtual std::string GetStateName() const = 0;
  // One line for the log.
  virtual std::string ToLogString() const = 0;
};

class ISharedData : public Record {
 public:
  // The same for all records of the class; it ends in "_state".
  virtual std::string GetTableName() const = 0;
  virtual std::string GetId() const = 0;
  virtual std::string ToLogString() const = 0;
};

class IConfigData : public Record {
 public:
  // The same for all records of the class; it ends in "_config".
  virtual std::string GetTableName() const = 0;
  virtual std::string GetId() const = 0;
  virtual std::string ToLogString() const = 0;
  // Whether it travels to the server as one encoded text.
  virtual bool IsBlob() const { return false; }
};

// The base of a record class:
//
//   class SettingsStateData : public Stored<SettingsStateData, IStateData> {
//
// Its constructor without arguments gives the defaults, over which stored texts are laid.
template <class Self, class Contract>
class Stored : public RecordOf<Self, Contract> {
 public:
  // Independent of this one, with copies of all that belongs to it.
  std::shared_ptr<Self> Clone() const { return Copy(static_cast<const Self&>(*this)); }
};

// How a record keeps a time of the game's clock: local, without a zone. DateTime::Parse reads it back.
inline constexpr char kRecordTimePattern[] = "yyyy-MM-ddTHH:mm:ss";

// How far a row is in step with the game server. Stored as its number.
enum class SyncStatus {
  Updated,     // the server has it
  Outdated,    // changed here, to be uploaded
  InProgress,  // part of an upload that has not been answered yet
  NoChange     // kept for a player who may come back
};
BOOST_DESCRIBE_ENUM(SyncStatus, Updated, Outdated, InProgress, NoChange)

}  // namespace Orvane
