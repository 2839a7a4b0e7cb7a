#include "game/shell/CountryJsonData.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "engine/core/Text.h"
#include "studio/MivoCommonAndroid.h"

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
  recordStateModel->SetData(kRecordKey, kPlayersCountry);
  const auto text = Resources::Load<TextAsset>("countryjson");
  std::string error = "it is missing";
  if (!text || !ReadJson(text->Text(), KindOf<std::vector<CountryJsonInfo>>(), &countries_, error))
    Log::Error("The list of countries cannot be read: " + error);
}

const CountryJsonInfo* CountryJsonData::RecordCountry() const {
  const auto index = static_cast<std::size_t>(recordStateModel->GetInt(kRecordKey));
  return index < countries_.size() ? &countries_[index] : nullptr;
}

// Phones say "en_US" or "en-US", and some only "en".
std::string GetCountrySimpleName() {
  const std::string language = MivoCommonAndroid::GetCurrentLanguage();
  const std::size_t split = language.find_first_of("_-");
  const std::string country = split == std::string::npos ? "" : language.substr(split + 1, 2);
  return country.size() == 2 ? Lower(country) : "us";
}

}  // namespace Game
