// The parts of a holder's Print: lists and tables, one tab deeper than the holder.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "characters/MivoHolders.h"

namespace Tamsel {

inline std::string PrintBlock(const std::string& indentation, std::string_view name, std::string_view kind,
                              int count, const std::string& lines) {
  return Format("{0}[{1}<{2}>], count=[{3}]: {{\n", indentation, name, kind, count) + lines + indentation +
         "}\n";
}

template <class Entries, class Line>
std::string PrintBlock(const std::string& indentation, std::string_view name, std::string_view kind,
                       const Entries& entries, const Line& line) {
  std::string lines;
  int count = 0;
  for (const auto& entry : entries) {
    lines += line(entry);
    ++count;
  }
  return PrintBlock(indentation, name, kind, count, lines);
}

template <class T>
std::string PrintHolders(const std::string& indentation, std::string_view name, const ListOf<T>& holders) {
  return PrintBlock(indentation, name, "List(" + ShortTypeText(typeid(T)) + ")", holders,
                    [&](const auto& holder) { return holder->Print(indentation + "\t"); });
}

template <class T>
std::string PrintTable(const std::string& indentation, std::string_view name, const HolderTable<T>& table) {
  return PrintBlock(indentation, name, "Dictionary(string, " + ShortTypeText(typeid(T)) + ")", table,
                    [&](const auto& entry) {
                      return Format("{0}\t{1}:\n{2}\n", indentation, entry.first,
                                    entry.second->Print(indentation + "\t"));
                    });
}

inline std::string PrintValues(const std::string& indentation, std::string_view name,
                               const std::vector<std::string>& values) {
  return PrintBlock(indentation, name, "List(String)", values,
                    [&](const std::string& value) { return indentation + "\t" + value + "\n"; });
}

inline std::string PrintValues(const std::string& indentation, std::string_view name,
                               const TextMap<std::string>& values) {
  return PrintBlock(indentation, name, "Dictionary(string, String)", values, [&](const auto& entry) {
    return Format("{0}\t{1}: {2}\n", indentation, entry.first, entry.second);
  });
}

}  // namespace Tamsel
