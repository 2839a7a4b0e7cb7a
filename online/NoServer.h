#pragma once

#include "engine/injection/Promise.h"
#include "foundation/Foundation.h"

namespace Orvane {

// What stand-ins answer in a game without a server.
template <class T>
Promise<T> RefuseWithoutServer() {
  Promise<T> answer;
  answer.Reject("there is no game server");
  return answer;
}

}  // namespace Orvane
