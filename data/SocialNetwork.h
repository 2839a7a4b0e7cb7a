#pragma once

#include <boost/describe/enum.hpp>

namespace Orvane {

enum class SocialNetwork { NoNetwork, Facebook, GameCenter, PlayServices };
BOOST_DESCRIBE_ENUM(SocialNetwork, NoNetwork, Facebook, GameCenter, PlayServices)

}  // namespace Orvane
