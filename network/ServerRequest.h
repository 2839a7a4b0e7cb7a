// What is sent to the game server, and how values get into its address and into the log.
//
// Ids, names and tokens come from replies, from other players and from input fields. Each of them goes
// through one of the functions here, so that none can change the path or add to the query.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "foundation/Foundation.h"

namespace Orvane {

struct ServerRequest {
  std::string name;                            // for the log
  std::string path;                            // behind the server's address, with the query
  std::optional<std::string> body = {};        // with one it is a POST
  std::optional<std::string> loggedBody = {};  // what the log says in its place
  bool isSecret = false;                       // it carries a token or a name, or its answer does
};

// The one body of those that post nothing.
inline constexpr char kEmptyBody[] = " ";

// A value that cannot be a part of a path.
struct BadPathValue : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

// Ordinary values stay byte for byte: the server takes them as they are. "." and "..", and slashes that are
// escaped already, would lead elsewhere and throw a BadPathValue.
std::string InPath(std::string_view value);
std::string InQuery(std::string_view value);
// For names and addresses use EscapeForm.

// What others have written, as a log may hold it: not too long, and without characters that begin a new line
// or steer a terminal.
std::string ForLog(std::string_view text);

}  // namespace Orvane
