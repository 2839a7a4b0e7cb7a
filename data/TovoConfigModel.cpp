#include "data/TovoConfigModel.h"

namespace Orvane {

void BindingData::Members(MemberList& list) {
  list("Bind", Bind);
  list("To", To);
  list("Options", Options);
}

std::string BindingData::ToString() const {
  const std::string options = Options ? ArrayString(*Options) : "[]";
  return "{ Bind:" + Bind + ", To:" + To + ", Options:" + options + " }";
}

void TovoConfigData::Members(MemberList& list) {
  list("id", id);
  list("bindings", bindings);
}

std::string TovoConfigData::ToLogString() const {
  return "TovoConfigData: Bindings:" + ArrayString(bindings);
}

ListOf<BindingData> TovoConfigModel::GetBindings() const {
  const auto row = Find("Bindings");
  return row ? row->GetBindings() : ListOf<BindingData>();
}

}  // namespace Orvane
