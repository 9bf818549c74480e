#pragma once

#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/marketing/ads/manager/base_ad_type_provider.h"

namespace Veltrane {

/// At most one subscription to a report of the kit.
class HandlerSlot {
 public:
  /// Replaces the one that it holds.
  template <class... Args>
  void Subscribe(Engine::Event<Args...>& event, typename Engine::Event<Args...>::Handler handler) {
    Release();
    event += handler;
    _unsubscribe = [&event, handler] { event -= handler; };
  }
  void Release() { std::exchange(_unsubscribe, nullptr)(); }

 private:
  Engine::Action _unsubscribe;
};

/// The kit's reports name no placement, so a placement subscribes to those that its request is waiting for.
class IronSourcePlacement final : public AdPlacement {
 public:
  using AdPlacement::AdPlacement;

  HandlerSlot PlacementLoaded, PlacementLoadStateChanged, PlacementLoadFailed;
  HandlerSlot PlacementOpened, PlacementClosed, PlacementShowFailed;
  HandlerSlot PlacementRewarded, PlacementAdCreditedEvent, PlacementCreditsFailedEvent;

  void ReleaseLoadSlots();
  void ReleaseShowSlots();
  void ReleaseRewardSlots();
};

/// A placement of another provider is ignored.
class IronSourceAdTypeProvider : public BaseAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<IronSourceAdTypeProvider>& type);

  void Initialize(const std::string& appKey) override;
  void LoadPlacement(AdPlacement& placement) final;
  void ShowPlacement(AdPlacement& placement) override;

 protected:
  explicit IronSourceAdTypeProvider(AdType adType) : BaseAdTypeProvider(adType, "ironsource") {}

  // The kit's part of a request
  virtual void Load(IronSourcePlacement& placement) = 0;
  virtual void Show(IronSourcePlacement& placement) = 0;

  std::shared_ptr<AdPlacement> BuildAdPlacement(std::string tag, std::string id) override;

  IronSourceAgent* _agent = nullptr;
};

/// A type whose ads the kit loads by itself.
class IronSourceAsyncLoadAdTypeProvider : public IronSourceAdTypeProvider {
 public:
  bool IsAvailable() const { return _isAvailable; }

 protected:
  using IronSourceAdTypeProvider::IronSourceAdTypeProvider;

  void FollowAvailability(Engine::Event<bool>& changed);

 private:
  bool _isAvailable = false;
};

}  // namespace Veltrane
