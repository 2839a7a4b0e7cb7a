// The phone's own words, in the language that the phone is set to.
#pragma once

#include <string_view>

namespace engine {

// "english" must be one of those in the table, which also serves for every language that is not there.
std::string_view PhoneWords(std::string_view english);

}  // namespace engine
