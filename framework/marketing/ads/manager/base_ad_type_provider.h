/*
 * Declares the base on which a network builds its ad types. Callers use the public part to create,
 * find, load and show placements, and the subclass drives the protected part as the network
 * reports back. IAdTypeProvider is a virtual base, so a subclass that also inherits it through the
 * interface of its ad type still has a single copy.
 */
#pragma once

#include "framework/marketing/ads/contracts.h"
#include "framework/marketing/ads/tracking/ads_tracker.h"

namespace Veltrane {

/// The placements and the state of one ad type. A network's subclass reports each step through the protected methods,
/// which track it, then change the type's state, then notify the listeners.
class BaseAdTypeProvider : public Engine::Object, public virtual IAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<BaseAdTypeProvider>& type);

  // Only moves the type to Initializing; the key is for overrides. The subclass has to follow up
  // with InitComplete or InitFailed.
  virtual void Initialize(const std::string& appKey);

  AdTypeState State() const override { return _state; }
  void AddListener(IAdListener* listener) override { _emitter.AddListener(listener); }
  void RemoveListener(IAdListener* listener) override { _emitter.RemoveListener(listener); }

  const std::vector<std::shared_ptr<AdPlacement>>& AvailablePlacements() const override { return _placements; }
  AdPlacement& CreateAdPlacement(std::string tag, std::string id) override;
  AdPlacement* FindAdPlacement(std::string_view tag) const override;
  void LoadPlacement(AdPlacement& placement) override;
  void ShowPlacement(AdPlacement& placement) override;

 protected:
  BaseAdTypeProvider(AdType adType, std::string providerId);

  // Lets a network store its own kind of placement in the common list.
  virtual std::shared_ptr<AdPlacement> BuildAdPlacement(std::string tag, std::string id) = 0;
  /// After the initialization and after each show.
  virtual AdTypeState DefaultState() const { return AdTypeState::Idle; }

  void SetState(AdTypeState state);
  void InitComplete() { SetState(DefaultState()); }
  // The error text is not passed on; listeners see just the change of state.
  void InitFailed(const std::string& = {}) { SetState(AdTypeState::Uninitialized); }
  void LoadStarted(AdPlacement& placement);
  void LoadFinished(AdPlacement& placement);
  void LoadFailed(AdPlacement& placement, const std::string& error);
  void ShowStarted(AdPlacement& placement);
  void ShowFinished(AdPlacement& placement);
  void ShowFailed(AdPlacement& placement, const std::string& error);
  void RewardedReceived(AdPlacement& placement, const std::string& rewardName, float rewardAmount,
                        const IAdsTracker::Parameters& data = {});
  void RewardedError(AdPlacement& placement, const std::string& error);
  void TrackEvent(const std::string& eventName, const AdPlacement& placement);

 private:
  std::vector<std::shared_ptr<AdPlacement>> _placements;
  AdProviderData _providerData;
  // Injected and not owned. It is still null in the constructor, so nothing may be tracked from
  // there.
  IAdsTracker* _adsTracker = nullptr;
  AdTypeState _state = AdTypeState::Uninitialized;
  EventEmitter _emitter;
};

}  // namespace Veltrane
