// The phone's own words. It knows them in English; whoever has texts in the player's language hands them
// over.
#pragma once

#include <functional>
#include <string>

namespace engine {

std::string PhoneWords(const std::string& english);
void SetPhoneWords(std::function<std::string(const std::string& english)> translate);

}  // namespace engine
