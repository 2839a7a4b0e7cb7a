// Ads, analytics, the phone's stores and game services. All of it stands behind contracts: a build without
// the publisher's side runs with stand-ins, which never show anything.
#pragma once

#include "engine/injection/Binder.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Makes the providers known that the table of bindings may name. Once, at the program's start.
void RegisterPublishingTypes();

// Binds what the folder offers to all contexts.
void BindPublishing(Binder& binder);

}  // namespace Orvane
