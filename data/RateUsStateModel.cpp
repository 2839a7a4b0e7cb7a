#include "data/RateUsStateModel.h"

namespace Orvane {

void RateUsStateData::Members(MemberList& list) {
  list("satisfactionPoints", satisfactionPoints);
  list("neverShow", neverShow);
  list("lastDisplayed", lastDisplayed);
  list("lastUpdateVersion", lastUpdateVersion);
}

}  // namespace Orvane
