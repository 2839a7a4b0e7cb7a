#include "engine/core/Guard.h"

#include <exception>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/Types.h"

namespace engine {

void ReportException(const Object* owner) {
  std::string text;
  try {
    throw;
  } catch (const std::exception& exception) {
    text = ShortTypeText(typeid(exception)) + ": " + exception.what();
  } catch (...) {
    text = "an exception of an unknown kind";
  }
  Log::Exception(owner ? owner->Describe() + ": " + text : text);
}

}  // namespace engine
