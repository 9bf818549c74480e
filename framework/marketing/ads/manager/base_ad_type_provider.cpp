/*
 * Runs the life cycle shared by the ad types of all networks. A type goes from Uninitialized
 * through Initializing to its default state, and a show takes it through AboutToShow and Showing
 * back to that default. Loading changes the state of the placement only, so several placements can
 * load while the type stays Idle. A subclass does the network's work and reports the outcome with
 * the matching Finished or Failed method.
 */
#include "framework/marketing/ads/manager/base_ad_type_provider.h"

#include "engine/object/text.h"
#include "framework/util/log/log.h"
#include "framework/util/types/enum_utils.h"

namespace Veltrane {

void BaseAdTypeProvider::Describe(Engine::TypeBuilder<BaseAdTypeProvider>& type) {
  type.Required(&BaseAdTypeProvider::_adsTracker);
}

// Both texts are fixed here and go along with every tracking call.
BaseAdTypeProvider::BaseAdTypeProvider(AdType adType, std::string providerId)
    : _providerData{EnumUtils::GetDescription(adType), std::move(providerId)} {}

void BaseAdTypeProvider::Initialize(const std::string&) {
  // A repeated call in any later state does nothing. After InitFailed the state is Uninitialized
  // again, so a new attempt passes this check.
  if (_state == AdTypeState::Uninitialized) SetState(AdTypeState::Initializing);
}

void BaseAdTypeProvider::SetState(AdTypeState state) {
  // The new state is stored before the listeners are told, so one that reads State() sees it.
  // Going from Showing to Idle emits that pair once; setting Idle again emits nothing.
  if (const AdTypeState old = std::exchange(_state, state); old != state)
    _emitter.Emit(&IAdStateListener::OnStateChanged, old, state);
}

AdPlacement& BaseAdTypeProvider::CreateAdPlacement(std::string tag, std::string id) {
  // The list holds pointers, so the returned reference stays valid when later placements make the
  // vector grow. Tags are not compared: if two are equal, FindAdPlacement returns the one created
  // first.
  return *_placements.emplace_back(BuildAdPlacement(std::move(tag), std::move(id)));
}

AdPlacement* BaseAdTypeProvider::FindAdPlacement(std::string_view tag) const {
  const auto found = std::ranges::find_if(_placements, [&](const auto& placement) { return placement->Tag == tag; });
  return found == _placements.end() ? nullptr : found->get();
}

void BaseAdTypeProvider::LoadPlacement(AdPlacement& placement) {
  // A refused load leaves only a warning: the placement keeps its state, and neither tracker nor
  // listeners hear of it.
  if (_state != AdTypeState::Idle) {
    LogW(Engine::Format("State expected to be {0} but was {1}", Engine::ToText(AdTypeState::Idle),
                        Engine::ToText(_state)));
    return;
  }
  placement.SetState(PlacementState::Loading);
  LoadStarted(placement);
}

void BaseAdTypeProvider::ShowPlacement(AdPlacement& placement) {
  SetState(AdTypeState::AboutToShow);
  placement.SetState(PlacementState::AboutToShow);
}

void BaseAdTypeProvider::LoadStarted(AdPlacement& placement) {
  _adsTracker->TrackRequest(_providerData, placement);
  _emitter.Emit(&IAdLoadListener::OnLoadStarted, placement);
}

void BaseAdTypeProvider::LoadFinished(AdPlacement& placement) {
  _adsTracker->TrackRequestResult(_providerData, placement, true, "");
  _emitter.Emit(&IAdLoadListener::OnLoadCompleted, placement);
}

void BaseAdTypeProvider::LoadFailed(AdPlacement& placement, const std::string& error) {
  _adsTracker->TrackRequestResult(_providerData, placement, false, error);
  _emitter.Emit(&IAdLoadListener::OnLoadError, placement, error);
}

void BaseAdTypeProvider::ShowStarted(AdPlacement& placement) {
  _adsTracker->TrackImpression(_providerData, placement);
  SetState(AdTypeState::Showing);
  _emitter.Emit(&IAdShowListener::OnShowStarted, placement);
}

void BaseAdTypeProvider::ShowFinished(AdPlacement& placement) {
  _adsTracker->TrackClosed(_providerData, placement);
  // The state is reset before the listeners are told. Where the default is Idle, a listener can
  // therefore load the next ad from within OnShowFinished and pass the check in LoadPlacement.
  SetState(DefaultState());
  _emitter.Emit(&IAdShowListener::OnShowFinished, placement);
}

void BaseAdTypeProvider::ShowFailed(AdPlacement& placement, const std::string& error) {
  _adsTracker->TrackImpressionError(_providerData, placement, error);
  SetState(DefaultState());
  _emitter.Emit(&IAdShowListener::OnShowError, placement, error);
}

void BaseAdTypeProvider::RewardedReceived(AdPlacement& placement, const std::string& rewardName, float rewardAmount,
                                          const IAdsTracker::Parameters& data) {
  // The tracker gets only the data, while the name and the amount go to the listeners. A subclass
  // that wants those two tracked must put them into the data as well.
  _adsTracker->TrackRewarded(_providerData, placement, data);
  _emitter.Emit(&IAdRewardListener::OnRewardReceived, placement, rewardName, rewardAmount);
}

void BaseAdTypeProvider::RewardedError(AdPlacement& placement, const std::string& error) {
  _adsTracker->TrackRewardError(_providerData, placement, error);
  _emitter.Emit(&IAdRewardListener::OnRewardError, placement, error);
}

void BaseAdTypeProvider::TrackEvent(const std::string& eventName, const AdPlacement& placement) {
  _adsTracker->TrackProviderEvent(_providerData, eventName, placement, {});
}

}  // namespace Veltrane
