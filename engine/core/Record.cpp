#include "engine/core/Record.h"

namespace engine {
namespace {

constexpr std::string_view kIsoPattern = "yyyy-MM-ddTHH:mm:ss.fffffffZ";

std::string DateText(const IsoDate& date) {
  return date.Text(kIsoPattern);
}
std::string DateText(const InvariantDate& date) {
  return date.Text();
}

std::optional<DateTime> ParseDate(std::string_view text, const InvariantDate&) {
  return DateTime::Parse(text);
}
std::optional<DateTime> ParseDate(std::string_view text, const IsoDate&) {
  // Without a zone the text is taken for UTC, as it would be written.
  const bool hasZone = text.find_first_of("Zz+-", text.find(':')) != std::string_view::npos;
  if (!hasZone) return DateTime::Parse(text);
  const auto date = DateOffset::Parse(text);
  return date ? std::optional(date->Utc()) : std::nullopt;
}

}  // namespace

bool ReadJson(std::string_view text, const MemberKind& kind, void* record, std::string& error,
              std::vector<std::string>* passedOver) {
  try {
    JsonReader in(text);
    in.passedOver = passedOver;
    in.Next();
    kind.Read(record, in, nullptr);
    return true;
  } catch (const std::exception& failure) {
    error = failure.what();
    return false;
  }
}

template <class Date>
void DateKind<Date>::Write(const void* value, JsonWriter& out) const {
  out.Text(DateText(*static_cast<const Date*>(value)));
}

template <class Date>
void DateKind<Date>::Read(void* value, JsonReader& in, TemplateLinks*) const {
  auto& date = *static_cast<Date*>(value);
  const auto parsed = in.Token() == JsonToken::Text ? ParseDate(in.Text(), date) : std::nullopt;
  if (!parsed) throw WrongKind(in, "a date");
  date = *parsed;
}

template struct DateKind<IsoDate>;
template struct DateKind<InvariantDate>;

}  // namespace engine
