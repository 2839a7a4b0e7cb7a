#include "game/progress/CountryJsonData.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "engine/core/Text.h"
#include "studio/device/MivoCommonAndroid.h"
#include "studio/values/MivoData.h"

namespace Game {
namespace {

constexpr char kRecordKey[] = "Record_Country_index";
constexpr int kPlayersCountry = 1;  // the list's second one, in every run

}  // namespace

void CountryJsonInfo::Members(MemberList& list) {
  list("code", code);
  list("en", en);
  list("cn", cn);
  list("group", group);
}

std::string CountryJsonInfo::IconPath() const {
  return "Flags/" + Lower(code);
}

void CountryJsonData::OnInjected() {
  SetRecordCountryIndex(kPlayersCountry);
  const auto text = Resources::Load<TextAsset>("countryjson");
  std::string error = "it is missing";
  if (!text || !ReadJson(text->Text(), KindOf<std::vector<CountryJsonInfo>>(), &countries_, error))
    Log::Error("The list of countries cannot be read: " + error);
}

const CountryJsonInfo* CountryJsonData::GetCountryInfoByIndex(int index) const {
  const bool isThere = index >= 0 && index < static_cast<int>(countries_.size());
  return isThere ? &countries_[static_cast<std::size_t>(index)] : nullptr;
}

const CountryJsonInfo* CountryJsonData::GetCountryInfoByCode(const std::string& code) const {
  const auto country = std::ranges::find(countries_, code, &CountryJsonInfo::code);
  return country == countries_.end() ? nullptr : &*country;
}

std::vector<CountryJsonInfo> CountryJsonData::GetCountryJsonInfoListByGroup(EGroupType group) const {
  std::vector<CountryJsonInfo> list;
  std::ranges::copy_if(countries_, std::back_inserter(list),
                       [name = EnumName(group)](const auto& country) { return country.group == name; });
  return list;
}

std::string CountryJsonData::GetCountryName(int index) const {
  const auto* country = GetCountryInfoByIndex(index);
  return country ? country->en : "";
}

std::string CountryJsonData::GetCountryIcon(int index) const {
  const auto* country = GetCountryInfoByIndex(index);
  return country ? country->IconPath() : "";
}

std::string CountryJsonData::GetCountryIcon(const std::string& code) const {
  const auto* country = GetCountryInfoByCode(code);
  return country ? country->IconPath() : "";
}

std::string CountryJsonData::GetCountryCode(int index) const {
  const auto* country = GetCountryInfoByIndex(index);
  return country ? country->code : "";
}

int CountryJsonData::CountryCodeToIndex(const std::string& code) const {
  const auto* country = GetCountryInfoByCode(code);
  return country ? static_cast<int>(country - countries_.data()) : 0;
}

int CountryJsonData::CountryIconNameToIndex(const std::string& iconName) const {
  const auto country = std::ranges::find(countries_, iconName, &CountryJsonInfo::IconPath);
  return country == countries_.end() ? 0 : static_cast<int>(country - countries_.begin());
}

// ---- The player's

int CountryJsonData::RecordCountryIndex() const {
  return recordStateModel_->HasKey(kRecordKey) ? recordStateModel_->GetInt(kRecordKey) : -1;
}

void CountryJsonData::SetRecordCountryIndex(int index) {
  if (index != RecordCountryIndex()) CountryChangeSignal.Dispatch();
  recordStateModel_->SetData(kRecordKey, index);
}

void CountryJsonData::InitSpecialCountry() {
  specialCountryList_ = {"Flags/us", "Flags/us", "Flags/ru", "Flags/ru", "Flags/br", "Flags/br", "Flags/ca",
                         "Flags/cn", "Flags/fr", "Flags/de", "Flags/jp", "Flags/ro", "Flags/hu", "Flags/bg"};
  const std::string own = GetRecordCountryIcon();
  const bool isThere = own.empty() || std::ranges::count(specialCountryList_, own) > 0;
  specialCountryList_.push_back(isThere ? "Flags/il" : own);
}

std::string CountryJsonData::GetSpecialCountry() {
  return MivoData::TakeRandomItem(specialCountryList_);
}

// Phones say "en_US" or "en-US", and some only "en".
std::string GetCountrySimpleName() {
  const std::string language = MivoCommonAndroid::GetCurrentLanguage();
  const std::size_t split = language.find_first_of("_-");
  const std::string country = split == std::string::npos ? "" : language.substr(split + 1, 2);
  return country.size() == 2 ? Lower(country) : "us";
}

}  // namespace Game
