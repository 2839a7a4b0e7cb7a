#include "network/RegionalService.h"

#include "engine/core/JsonReader.h"
#include "engine/core/Log.h"
#include "foundation/DataElement.h"
#include "foundation/StringExtensions.h"
#include "kernel/IRoutineRunner.h"
#include "network/ISO3166.h"

namespace Orvane {
namespace {

constexpr int kLongestName = 12;

// Empty when the answer holds none.
std::string ReadCountry(const std::string& text) {
  try {
    const DataElement country = DataElement::Parse(text)["country"];
    return country.DataType() == DataType::String ? country.ToString() : "";
  } catch (const JsonError&) {
    return "";
  }
}

}  // namespace

Promise<std::string> RegionalService::GetCountryCode() {
  if (countryCode_.empty()) return RefreshCountryCode();
  const Promise<std::string> known;
  known.Resolve(countryCode_);
  return known;
}

Promise<std::string> RegionalService::RefreshCountryCode() {
  const Promise<std::string> code;
  routineRunner_->StartRoutine(connectionHandler_->SendRequest(
      ConnectionHandler::RequestType::GetCountry,
      [self = Shared(this), code](ConnectionHandler::RequestResult result, const std::string& text) {
        self->OnAnswer(code, result, text);
      }));
  return code;
}

void RegionalService::OnAnswer(const Promise<std::string>& code, ConnectionHandler::RequestResult result,
                               const std::string& text) {
  const std::string country = result == ConnectionHandler::RequestResult::Ok ? ReadCountry(text) : "";
  if (country.empty()) return code.Reject(text);
  countryCode_ = country;
  code.Resolve(country);
}

Promise<std::string> RegionalService::GetCountryName(bool limitedLength) {
  const Promise<std::string> name;
  GetCountryCode()
      .Then([self = Shared(this), name, limitedLength](const std::string& code) {
        const ISO3166Country* country = ISO3166::FromAlpha2(code);
        if (!country) return name.Reject("There is no country " + code);
        const std::string full(country->Name);
        self->logger_->Info("RegionalService", "Code :" + full);
        name.Resolve(limitedLength ? SSubstring(full, kLongestName) : full);
      })
      .OnError([name](const std::string& error) { name.Reject(error); });
  return name;
}

}  // namespace Orvane
