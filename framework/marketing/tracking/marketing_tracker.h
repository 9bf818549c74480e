#pragma once

#include <string>

#include "engine/object/event.h"
#include "framework/backend/login/contracts.h"

namespace Veltrane {

/// A service that finds out which campaign led to the install.
class IMarketingTracker : public ILoginMarketingConfigurer {
 public:
  // The manager subscribes in AddTracker, so data raised before that does not reach it.
  Engine::Event<const std::string&> ConversionDataReceived;

  virtual std::string Name() const = 0;
  virtual void SetUserID(const std::string& userID) = 0;
  virtual void TrackInstall(bool isNewInstall) = 0;
  virtual void SetAttributionTimeout(int seconds) = 0;
};

// Has only a name and never raises the event, so it can take a tracker's place without effect.
class EmptyMarketingTracker : public Engine::Object, public IMarketingTracker {
 public:
  explicit EmptyMarketingTracker(std::string name) : _name(std::move(name)) {}

  std::string Name() const override { return _name; }
  void SetUserID(const std::string&) override {}
  void TrackInstall(bool) override {}
  void SetAttributionTimeout(int) override {}
  void ConfigureLoginMarketing(Rpc::User_Login_Request_MarketingIds&) override {}

 private:
  std::string _name;
};

}  // namespace Veltrane
