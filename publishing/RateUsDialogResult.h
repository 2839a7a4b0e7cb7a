#pragma once

#include <boost/describe/enum.hpp>

namespace Orvane {

// What the player answers when asked to rate the game.
enum class RateUsDialogResult { Rate, Later, Close };
BOOST_DESCRIBE_ENUM(RateUsDialogResult, Rate, Later, Close)

}  // namespace Orvane
