#pragma once

#include <boost/describe/enum.hpp>

#include "foundation/Foundation.h"

namespace Orvane {

enum class HalvoAudienceMode { NON_CHILDREN, CHILDREN, MIXED_NON_CHILDREN, MIXED_CHILDREN, MIXED_UNKNOWN };
BOOST_DESCRIBE_ENUM(HalvoAudienceMode, NON_CHILDREN, CHILDREN, MIXED_NON_CHILDREN, MIXED_CHILDREN,
                    MIXED_UNKNOWN)

// For whom the game is played here.
class IAudience {
 public:
  virtual ~IAudience() = default;
  virtual void SetBirthYear(int birthYear) = 0;
  // Only whether it is known: -1 while it is not, else 0.
  virtual int GetAge() = 0;
  virtual HalvoAudienceMode GetAudienceMode() = 0;
};

}  // namespace Orvane
