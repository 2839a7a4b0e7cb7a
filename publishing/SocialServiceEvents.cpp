#include "publishing/SocialServiceEvents.h"

#include "engine/core/Format.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

void SocialServiceEvents::Init() {
  if (socialService_->IsAuthenticated()) return OnAuthenticate(true);
  socialService_->onAuthenticateEvent().Add(this, &SocialServiceEvents::OnAuthenticate);
}

void SocialServiceEvents::OnAuthenticate(bool res) {
  CoreLogger::LogDebug("SocialServiceEvents", Format("OnAuthenticate {0}", res));
  socialService_->onAuthenticateEvent().Remove(this, &SocialServiceEvents::OnAuthenticate);
  authenticateSignal_->Dispatch(res, socialService_->SocialId());
}

}  // namespace Orvane
