/*
 * Passes the phone's English texts through a replaceable translator, and returns them unchanged as
 * long as none is set.
 */
#include "engine/device/PhoneWords.h"

#include <utility>

namespace engine {
namespace {

std::function<std::string(const std::string&)> translator;

}  // namespace

std::string PhoneWords(const std::string& english) {
  return translator ? translator(english) : english;
}

void SetPhoneWords(std::function<std::string(const std::string& english)> translate) {
  translator = std::move(translate);
}

}  // namespace engine
