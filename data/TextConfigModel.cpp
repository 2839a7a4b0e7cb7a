#include "data/TextConfigModel.h"

namespace Orvane {

void TextConfigData::Members(MemberList& list) {
  list("id", id);
  list("key", key);
  list("value", value);
  list("lang", lang);
}

std::string TextConfigData::ToLogString() const {
  return Format("TextConfigData: Id:{0}, Key: {1}, Value: {2}, Lang:{3}", id, key, value, lang);
}

std::string TextConfigModel::GetText(const std::string& key) const {
  const auto language = settings_->Language();
  const auto row =
      FindWhere([&](const TextConfigData& text) { return text.key == key && text.lang == language; });
  return row ? row->value : "";
}

}  // namespace Orvane
