#include "kernel/SocialServiceEvents.h"

#include "engine/core/Format.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

void SocialServiceEvents::Init() {
  if (socialService->IsAuthenticated()) return OnAuthenticate(true);
  socialService->onAuthenticateEvent().Add(this, &SocialServiceEvents::OnAuthenticate);
}

void SocialServiceEvents::OnAuthenticate(bool res) {
  CoreLogger::LogDebug("SocialServiceEvents", Format("OnAuthenticate {0}", res));
  socialService->onAuthenticateEvent().Remove(this, &SocialServiceEvents::OnAuthenticate);
  authenticateSignal->Dispatch(res, socialService->SocialId());
}

}  // namespace Orvane
