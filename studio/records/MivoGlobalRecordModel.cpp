#include "studio/records/MivoGlobalRecordModel.h"

#include <algorithm>

#include "foundation/DataElement.h"

namespace Tamsel {

void MivoGlobalRecordData::Members(MemberList& list) {
  list("mGameDuration", mGameDuration);
  list("mSessionNumber", mSessionNumber);
  list("mFirstTimeFlowOver", mFirstTimeFlowOver);
  list("mFunnelSceneCount", mFunnelSceneCount);
  list("curLocalGpType", curLocalGpType);
  list("curGpType", curGpType);
  list("SaveStr", SaveStr);
}

bool MivoGlobalRecordModel::ValidateInit() {
  constexpr int kMost = 1'000'000'000;  // both are counted on
  for (int* count : {&data_->mGameDuration, &data_->mSessionNumber}) *count = std::clamp(*count, 0, kMost);
  return true;
}

DataObject MivoGlobalRecordModel::JsData() {
  if (!store_) {
    try {
      store_ = data_->SaveStr.empty() ? std::make_shared<DataObject>()
                                      : std::make_shared<DataObject>(DataElement::Parse(data_->SaveStr));
    } catch (const std::runtime_error& error) {
      // Better an empty store than one that throws at whoever asks it.
      logger_.Error("The free store of " + class_ + " cannot be read: " + error.what());
      store_ = std::make_shared<DataObject>();
    }
  }
  return *store_;
}

void MivoGlobalRecordModel::SetData(const std::string& key, bool value) {
  Keep(key, value);
}
void MivoGlobalRecordModel::SetData(const std::string& key, int value) {
  Keep(key, value);
}
void MivoGlobalRecordModel::SetData(const std::string& key, float value) {
  Keep(key, value);
}
void MivoGlobalRecordModel::SetData(const std::string& key, const std::string& value) {
  Keep(key, value);
}
void MivoGlobalRecordModel::SetData(const std::string& key, const char* value) {
  Keep(key, value);
}

void MivoGlobalRecordModel::Keep(const std::string& key, const DataElement& value) {
  JsData().Set(key, value);
  StateSave();
}

void MivoGlobalRecordModel::StateSave() {
  data_->SaveStr = JsData().ToString();
  Save();
}

bool MivoGlobalRecordModel::HasKey(const std::string& key) {
  return JsData().ContainsKey(key);
}

bool MivoGlobalRecordModel::GetBool(const std::string& key) {
  return HasKey(key) && JsData()[key].As<bool>();
}

int MivoGlobalRecordModel::GetInt(const std::string& key) {
  return HasKey(key) ? JsData()[key].As<std::int32_t>() : 0;
}

float MivoGlobalRecordModel::GetFloat(const std::string& key) {
  return HasKey(key) ? JsData()[key].As<float>() : 0;
}

std::string MivoGlobalRecordModel::GetString(const std::string& key) {
  return HasKey(key) ? JsData()[key].As<std::string>() : "";
}

}  // namespace Tamsel
