// What is done with texts all over the program. All text is UTF-8; a byte that is none counts as one
// character, and whatever copies texts leaves it as it is.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Takes the first character off a text that is not empty. U+FFFD for a byte that is no UTF-8.
char32_t TakeCharacter(std::string_view& text);
// U+FFFD in place of what is no character.
void AppendCharacter(std::string& out, char32_t character);

// Lengths that players and servers see count UTF-16 units: a character beyond U+FFFF counts as two.
std::size_t Utf16Length(std::string_view text);
// The first characters that fit into so many units; none is split.
std::string_view CutUtf16(std::string_view text, std::size_t units);

// Letter by letter in every script, and the same in every language.
std::string Lower(std::string_view text);
std::string Upper(std::string_view text);
// Minds no case in ASCII letters, as for resource names.
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

// Without the blanks, tabs and line breaks at both ends.
std::string_view Trim(std::string_view text);
// Empty parts stay: "a,,b" has three, "" has one.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view by);

std::string ToBase64(std::string_view bytes);
// Blanks and line breaks may stand anywhere. None when it is no Base64 or lacks its padding.
std::optional<std::string> FromBase64(std::string_view text);

// Two lower-case digits a byte.
std::string ToHex(std::string_view bytes);
std::optional<std::string> FromHex(std::string_view text);
// -1 when it is none.
int HexDigit(char digit);

// For values in web addresses and forms; a blank becomes "+".
std::string EscapeForm(std::string_view text);

}  // namespace engine
