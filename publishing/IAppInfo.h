/*
 * Lets callers ask for the application's ids and version through one interface, with a stand-by
 * class that answers in fixed texts and needs neither a store nor a phone.
 */
#pragma once

#include <string>

#include "engine/core/Object.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Which application this is, as the store knows it.
class IAppInfo {
 public:
  virtual ~IAppInfo() = default;
  virtual std::string ApplicationId() const = 0;
  virtual std::string BundleIdentifier() const = 0;
  virtual std::string BundleVersion() const = 0;
};

// The answers are never empty and never change.
class NullAppInfoService : public Object, public IAppInfo {
 public:
  std::string ApplicationId() const override { return "NullAppInfoService"; }
  std::string BundleIdentifier() const override { return "NullBundleIdentifier"; }
  std::string BundleVersion() const override { return "0"; }
};

}  // namespace Orvane
