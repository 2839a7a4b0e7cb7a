// A record of amounts by name, and the base of models that keep one. A name that is new gets an amount of 0
// whose bounds are 0 as well: Init gives it others.
#pragma once

#include <memory>
#include <string>

#include "data/StateModel.h"
#include "engine/core/Format.h"
#include "studio/records/MivoNumericalData.h"

namespace Tamsel {

template <class Self, class T>
class MivoNumericalStateData : public Stored<Self, IStateData> {
 public:
  TextMap<std::shared_ptr<T>> dataDic;

  void Members(MemberList& list) override { list("dataDic", dataDic); }
  std::string ToLogString() const override {
    return Format("{0}: data cout [{1}]", this->GetStateName(), dataDic.Size());
  }
};

template <class TStateData, class TData>
class MivoNumericalStateModel : public StateModel<TStateData> {
 public:
  std::shared_ptr<TData> GetData(const std::string& key) {
    std::shared_ptr<TData>& amount = this->data_->dataDic[key];
    if (!amount) amount = std::make_shared<TData>();
    return amount;
  }
  int GetValue(const std::string& key) { return GetData(key)->Value; }
  bool IsInfinity(const std::string& key) { return GetData(key)->IsInfinity(); }
  void SetInfinity(const std::string& key, bool infinity) {
    GetData(key)->SetIsInfinity(infinity);
    this->Save();
  }

  using StateModel<TStateData>::Init;
  // Does not save.
  void Init(const std::string& key, int amount, int min, int max) { GetData(key)->Init(amount, min, max); }

  bool IsSufficient(const std::string& key, int amount) { return GetData(key)->IsSufficient(amount); }
  void Increase(const std::string& key, int amount) {
    GetData(key)->Increase(amount);
    this->Save();
  }
  void Decrease(const std::string& key, int amount) {
    GetData(key)->Decrease(amount);
    this->Save();
  }
};

}  // namespace Tamsel
