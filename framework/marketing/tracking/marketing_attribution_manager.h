#pragma once

#include <vector>

#include "engine/object/type.h"
#include "framework/marketing/tracking/marketing_tracker.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEvents;
class IAttrStorage;
class IEventTracker;
class IUserService;

/// Has every tracker track the install once the game has loaded, and reports their findings to the backend.
class MarketingAttributionManager final : public Engine::Object,
                                          public ILoginMarketingConfigurer,
                                          public ILoginDataListener,
                                          public IDisposable {
 public:
  static constexpr const char* MarketingLogEventName = "log.marketing";
  static constexpr const char* MarketingLogEventTrackerKey = "source";
  static constexpr const char* MarketingLogEventDataKey = "detail";
  static constexpr const char* AppPreviouslyInstalledForMarketing = "morvex_app_previously_installed_for_marketing";

  static void Describe(Engine::TypeBuilder<MarketingAttributionManager>& type);

  bool AppPreviouslyInstalled = false;
  int AttributionTimeout = 0;  // seconds, from the login

  const std::vector<IMarketingTracker*>& Trackers() const { return _trackers; }
  /// Throws std::invalid_argument for a second one of the same name.
  void AddTracker(IMarketingTracker& tracker);
  /// The next run counts as a new install.
  void Reset();

  void ConfigureLoginMarketing(Rpc::User_Login_Request_MarketingIds& marketingIds) override;
  void OnNewGenericData(const Rpc::User_Login_GenericData& data) override;
  void Dispose() override;

 private:
  void Init();
  void OnGameLoaded();

  IAppEvents* _appEvents = nullptr;
  IAttrStorage* _storage = nullptr;
  IUserService* _userService = nullptr;
  IEventTracker* _eventTracker = nullptr;
  std::vector<IMarketingTracker*> _trackers;
};

}  // namespace Veltrane
