/*
 * Passes the steps of a session on to the registered trackers and sends what they find to the
 * event tracker. At login the trackers add their ids to the request, and the login's data may
 * bring a timeout. Once the game has loaded, each tracker gets the user's id and the timeout, and
 * then tracks the install.
 */
#include "framework/marketing/tracking/marketing_attribution_manager.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/object/text.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void MarketingAttributionManager::Describe(Engine::TypeBuilder<MarketingAttributionManager>& type) {
  using Self = MarketingAttributionManager;
  type.Required(&Self::_appEvents)
      .Required(&Self::_storage, StorageInstaller::PersistentTag)
      .Required(&Self::_userService)
      .Optional(&Self::_eventTracker)
      .Initializer(&Self::Init);
}

void MarketingAttributionManager::Init() {
  _appEvents->GameWasLoaded().Add(0, Engine::Method<&MarketingAttributionManager::OnGameLoaded>(this));
  RunGuarded([this] {  // a storage that fails must not fail the login, which needs this service
    AppPreviouslyInstalled = _storage->Load(AppPreviouslyInstalledForMarketing).ToBool();
    // The mark is saved at once, but the member stays false for this run, so OnGameLoaded still
    // reports a new install; the next run loads true. If the load throws, the member also stays
    // false.
    if (!AppPreviouslyInstalled) _storage->Save(AppPreviouslyInstalledForMarketing, true);
  });
}

void MarketingAttributionManager::Reset() {
  _storage->Remove(AppPreviouslyInstalledForMarketing);
}

void MarketingAttributionManager::Dispose() {
  _trackers.clear();
  _appEvents->GameWasLoaded().Remove(Engine::Method<&MarketingAttributionManager::OnGameLoaded>(this));
}

void MarketingAttributionManager::AddTracker(IMarketingTracker& tracker) {
  // Names must be unique, as the name is what tells the sources apart in the reported events.
  const std::string name = tracker.Name();
  if (std::ranges::count(_trackers, name, &IMarketingTracker::Name) > 0)
    throw std::invalid_argument("There is a marketing tracker named " + name + " already");
  _trackers.push_back(&tracker);
  tracker.ConversionDataReceived += Engine::Tied(this, [this, name](const std::string& data) {
    // The event tracker is optional; without it the data is dropped.
    if (_eventTracker)
      _eventTracker->TrackEvent(MarketingLogEventName,
                                {{MarketingLogEventTrackerKey, name}, {MarketingLogEventDataKey, data}});
  });
}

void MarketingAttributionManager::ConfigureLoginMarketing(Rpc::User_Login_Request_MarketingIds& marketingIds) {
  for (IMarketingTracker* tracker : _trackers) tracker->ConfigureLoginMarketing(marketingIds);
}

void MarketingAttributionManager::OnNewGenericData(const Rpc::User_Login_GenericData& data) {
  // Data without marketing settings leaves the earlier timeout in place. A value that comes after
  // the game has loaded no longer reaches the trackers.
  if (data.has_marketing_settings()) AttributionTimeout = data.marketing_settings().attribution_timeout();
}

void MarketingAttributionManager::OnGameLoaded() {
  for (IMarketingTracker* tracker : _trackers) {
    tracker->SetUserID(Engine::ToText(_userService->UserId()));
    // A timeout of 0 means that none was given, and the tracker keeps its own. Id and timeout are
    // set before TrackInstall so that they are in place when it runs.
    if (AttributionTimeout > 0) tracker->SetAttributionTimeout(AttributionTimeout);
    tracker->TrackInstall(!AppPreviouslyInstalled);
  }
  // Unsubscribes after the first load, so that a later one does not track the install again.
  _appEvents->GameWasLoaded().Remove(Engine::Method<&MarketingAttributionManager::OnGameLoaded>(this));
}

}  // namespace Veltrane
