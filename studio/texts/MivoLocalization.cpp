#include "studio/texts/MivoLocalization.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "foundation/QvPlayerPrefs.h"
#include "studio/texts/GameByteReader.h"

namespace Tamsel {
namespace {

constexpr char kTable[] = "GameLocalization";
constexpr char kDefaultLanguage[] = "language_en";
constexpr char kPreference[] = "Language";
constexpr char kHeader[] = "KEY";
constexpr char kMobile[] = " Mobile";

std::string PreferredLanguage(const std::string& otherwise = kDefaultLanguage) {
  return QvPlayerPrefs::GetValue(kPreference, otherwise);
}

}  // namespace

struct MivoLocalization::State {
  bool isSet = false;  // a table or a list was taken in
  Dictionary table;
  int column = -1;  // of the table; none when the list of one language counts
  std::unordered_map<std::string, std::string> list;
  std::string language;
  std::vector<std::string> languages;

  const std::string* Find(const std::string& key) const {
    if (column >= 0) {
      if (const auto row = table.find(key); row != table.end()) {
        const auto index = static_cast<std::size_t>(column);
        return index < row->second.size() ? &row->second[index] : nullptr;
      }
    }
    const auto entry = list.find(key);
    return entry == list.end() ? nullptr : &entry->second;
  }
};

MivoLocalization::State& MivoLocalization::Shared() {
  static State state;
  return state;
}

void MivoLocalization::Reset() {
  Shared() = State();
}

// ---- Texts

std::string MivoLocalization::Get(const std::string& key) {
  if (!Shared().isSet) SetLanguage(PreferredLanguage());
  if (const std::string* text = Shared().Find(key + kMobile)) return *text;
  if (const std::string* text = Shared().Find(key)) return *text;
  return key;
}

std::string MivoLocalization::Fill(const std::string& key,
                                   std::initializer_list<engine::FormatValue> values) {
  const std::string text = Get(key);
  try {
    return engine::FormatList(text, values);
  } catch (const engine::FormatError& error) {
    engine::Log::Error("The text \"" + key + "\" in " + Language() + ": " + error.what());
    return text;
  }
}

bool MivoLocalization::Exists(const std::string& key) {
  if (!Shared().isSet) SetLanguage(PreferredLanguage());
  const auto isThere = [](const std::string& name) {
    return Shared().table.contains(name) || Shared().list.contains(name);
  };
  return isThere(key + kMobile) || isThere(key);
}

// ---- Languages

const std::string& MivoLocalization::Language() {
  if (Shared().language.empty()) {
    const auto& known = Shared().languages;
    SetLanguage(PreferredLanguage(known.empty() ? kDefaultLanguage : known.front()));
  }
  return Shared().language;
}

void MivoLocalization::SetLanguage(const std::string& name) {
  if (name == Shared().language && IsDictionaryLoaded()) return;
  Shared().language = name;
  LoadAndSelect(name);
}

const std::vector<std::string>& MivoLocalization::KnownLanguages() {
  if (!Shared().isSet) LoadDictionary(PreferredLanguage());
  return Shared().languages;
}

const MivoLocalization::Dictionary& MivoLocalization::GetDictionary() {
  if (!Shared().isSet) SetLanguage(PreferredLanguage());
  return Shared().table;
}

bool MivoLocalization::IsDictionaryLoaded() {
  return !Shared().table.empty() || !Shared().list.empty();
}

bool MivoLocalization::LoadAndSelect(const std::string& name) {
  State& state = Shared();
  if (!name.empty()) {
    if (state.table.empty() && !LoadDictionary(name)) return false;
    if (SelectLanguage(name)) return true;
  }
  if (!state.list.empty()) return true;
  state.table.clear();
  if (name.empty()) QvPlayerPrefs::DeleteKey(kPreference);
  return false;
}

bool MivoLocalization::SelectLanguage(const std::string& name) {
  State& state = Shared();
  state.column = -1;
  const auto header = state.table.find(kHeader);
  if (header == state.table.end()) return false;
  const auto found = std::ranges::find(header->second, name);
  if (found == header->second.end()) return false;
  state.list.clear();
  state.column = static_cast<int>(found - header->second.begin());
  state.language = name;
  QvPlayerPrefs::SetValue(kPreference, name);
  return true;
}

std::string MivoLocalization::Number(int number) {
  constexpr char kMark[] = "txt_thousands";
  std::string text = std::to_string(number);
  if (!Exists(kMark)) return text;
  const std::string mark = Get(kMark);
  const int start = number < 0 ? 1 : 0;
  for (int i = static_cast<int>(text.size()) - 3; i > start; i -= 3)
    text.insert(static_cast<std::size_t>(i), mark);
  return text;
}

// ---- Files

bool MivoLocalization::LoadDictionary(const std::string& name) {
  if (!Shared().isSet) {
    const auto table = Resources::Load<TextAsset>(kTable);
    if (table && LoadCSV(table->Text())) return Shared().isSet = true;
  }
  if (name.empty()) return false;
  const auto textOf = [](const std::string& path) {
    const auto asset = Resources::Load<TextAsset>(path);
    return asset ? asset->Text() : "";
  };
  const std::string text = textOf(name);
  Set(name, text.empty() ? textOf(kDefaultLanguage) : text);
  return IsDictionaryLoaded();
}

bool MivoLocalization::LoadCSV(const std::string& text) {
  GameByteReader reader(text);
  auto row = reader.ReadCSV();
  if (!row || row->size() < 2) return false;
  Shared().table.clear();
  row->front() = kHeader;
  Shared().languages.assign(row->begin() + 1, row->end());
  for (; row; row = reader.ReadCSV()) AddCSV(*row);
  return true;
}

void MivoLocalization::AddCSV(const std::vector<std::string>& row) {
  if (row.size() < 2 || row.front().empty()) return;
  const bool isNew =
      Shared().table.insert_or_assign(row.front(), std::vector(row.begin() + 1, row.end())).second;
  if (!isNew) engine::Log::Warning("Localization key '" + row.front() + "' is already present");
}

void MivoLocalization::Set(const std::string& name, const std::string& text) {
  State& state = Shared();
  state.language = name;
  QvPlayerPrefs::SetValue(kPreference, name);
  state.list = GameByteReader(text).ReadDictionary();
  state.column = -1;
  state.languages = {name};
  state.isSet = !state.list.empty();
}

}  // namespace Tamsel
