// The config table that tells the injection container which providers the contracts get.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/ConfigModel.h"

namespace Orvane {

// One binding. All are names: of types, and of the container's options.
struct BindingData {
  std::string Bind;
  std::string To;
  std::optional<std::vector<std::string>> Options;

  void Members(MemberList& list);
  std::shared_ptr<BindingData> Clone() const { return Copy(*this); }
  std::string ToString() const;
};

class TovoConfigData : public Stored<TovoConfigData, IConfigData> {
 public:
  std::string id;
  ListOf<BindingData> bindings;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "tovo_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
  const ListOf<BindingData>& GetBindings() const { return bindings; }
};

class TovoConfigModel : public ConfigModel<TovoConfigData> {
 public:
  // The stored bindings, in the order in which they are to be made.
  ListOf<BindingData> GetBindings() const;
};

}  // namespace Orvane
