/*
 * Implements four ad types on top of the agent's events. Load and Show subscribe the placement's
 * slots before they call the kit, and the handlers later release them, change the state and notify
 * through the base class. The handlers hold the placement by reference, so it must outlive its
 * subscriptions. Rewarded videos wait for availability, interstitials change state all together,
 * the offer wall needs no loading, and banners show themselves once loaded.
 */
#include "framework/marketing/ads/ironsource/providers/iron_source_ad_type_providers.h"

#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Tied;

// Rewarded videos

void IronSourceRewardedVideosAdTypeProvider::Initialize(const std::string& appKey) {
  // Followed before anything is loaded, so that no availability report is missed once the kit
  // starts.
  FollowAvailability(_agent->RewardedVideoAvailabilityChanged);
  IronSourceAdTypeProvider::Initialize(appKey);
  // Starts waiting for a video without a request from the game. The tag serves as the id too.
  LoadPlacement(CreateAdPlacement(InitPlacementTag, InitPlacementTag));
}

void IronSourceRewardedVideosAdTypeProvider::Load(IronSourcePlacement& placement) {
  // No load call goes to the kit, which fetches videos by itself. Either one is there and the load
  // ends at once, or the placement waits for a report of true; a false leaves it waiting.
  if (IsAvailable()) return CompleteLoad(placement);
  const auto onChanged = Tied(this, [this, &placement](bool available) {
    if (available) CompleteLoad(placement);
  });
  placement.PlacementLoadStateChanged.Subscribe(_agent->RewardedVideoAvailabilityChanged, onChanged);
}

void IronSourceRewardedVideosAdTypeProvider::CompleteLoad(IronSourcePlacement& placement) {
  // Released before listeners hear of it, so that availability going false and then true again
  // cannot complete the same load twice.
  placement.ReleaseLoadSlots();
  placement.SetState(PlacementState::Ready);
  LoadFinished(placement);
}

void IronSourceRewardedVideosAdTypeProvider::Show(IronSourcePlacement& placement) {
  // A video that was closed early still waits for its reward, and would report this one's a second time.
  for (const auto& other : AvailablePlacements()) static_cast<IronSourcePlacement&>(*other).ReleaseRewardSlots();

  const auto onOpened = Tied(this, [this, &placement] {
    // One opening per show: a repeated report finds no subscription and starts nothing.
    placement.PlacementOpened.Release();
    placement.SetState(PlacementState::Showing);
    ShowStarted(placement);
  });
  const auto onClosed = Tied(this, [this, &placement] {
    EndShow(placement);  // the reward may still follow
    ShowFinished(placement);
  });
  const auto onFailed = Tied(this, [this, &placement](const std::string& error) {
    // Unlike a closed video, one that failed to show has no reward to wait for.
    placement.ReleaseRewardSlots();
    EndShow(placement);
    ShowFailed(placement, error);
  });
  const auto onRewarded = Tied(this, [this, &placement](const Attr& reward) { OnRewarded(placement, reward); });
  // Subscribed before the call below, so the reports of this show find their handlers.
  placement.PlacementOpened.Subscribe(_agent->RewardedVideoOpened, onOpened);
  placement.PlacementClosed.Subscribe(_agent->RewardedVideoClosed, onClosed);
  placement.PlacementShowFailed.Subscribe(_agent->RewardedVideoShowFailed, onFailed);
  placement.PlacementRewarded.Subscribe(_agent->RewardedVideoRewarded, onRewarded);
  _agent->Call("showRewardedVideo", placement.Id);
}

void IronSourceRewardedVideosAdTypeProvider::EndShow(IronSourcePlacement& placement) {
  placement.ReleaseShowSlots();
  // The kit may already hold another video. If so the placement goes straight back to Ready,
  // otherwise it needs a new load.
  placement.SetState(IsAvailable() ? PlacementState::Ready : PlacementState::NotReady);
}

void IronSourceRewardedVideosAdTypeProvider::OnRewarded(IronSourcePlacement& placement, const Attr& reward) {
  // A reward does name its placement. If one for "a" arrives while "b" is waiting, it is logged
  // and dropped, and "b" stays subscribed for its own.
  if (const std::string name = reward["placementName"].ToString(); name != placement.Id) {
    LogW(LogTag, "Reward adPlacement " + placement.Id + " different than ironSourcePlacement " + name);
    return;
  }
  // Released before the reward is passed on, so a repeated report cannot pay it twice.
  placement.ReleaseRewardSlots();
  RewardedReceived(placement, reward["rewardName"].ToString(), reward["rewardAmount"].ToFloat());
}

// Interstitials

void IronSourceInterstitialsAdTypeProvider::SetAll(PlacementState state) {
  // The kit's load call takes no placement, so one loaded interstitial serves all of them and
  // their states move together.
  for (const auto& placement : AvailablePlacements()) placement->SetState(state);
}

void IronSourceInterstitialsAdTypeProvider::Load(IronSourcePlacement& placement) {
  const auto onReady = Tied(this, [this, &placement] {
    // Whichever report comes, both load slots go, so the other handler cannot fire for a later
    // request.
    placement.ReleaseLoadSlots();
    SetAll(PlacementState::Ready);
    LoadFinished(placement);
  });
  const auto onFailed = Tied(this, [this, &placement](const std::string& error) {
    placement.ReleaseLoadSlots();
    SetAll(PlacementState::NotReady);
    LoadFailed(placement, error);
  });
  placement.PlacementLoaded.Subscribe(_agent->InterstitialReady, onReady);
  placement.PlacementLoadFailed.Subscribe(_agent->InterstitialLoadFailed, onFailed);
  // With all of them Loading, none is NotReady, and so by the provider's contract no second load
  // may start alongside this one.
  SetAll(PlacementState::Loading);
  _agent->Call("loadInterstitial");
}

void IronSourceInterstitialsAdTypeProvider::Show(IronSourcePlacement& placement) {
  const auto onOpened = Tied(this, [this, &placement] {
    placement.PlacementOpened.Release();
    SetAll(PlacementState::Showing);
    ShowStarted(placement);
  });
  const auto onClosed = Tied(this, [this, &placement] {
    placement.ReleaseShowSlots();
    // The single loaded ad is used up, so every placement needs a new load, not just the one
    // shown.
    SetAll(PlacementState::NotReady);
    ShowFinished(placement);
  });
  const auto onFailed = Tied(this, [this, &placement](const std::string& error) {
    placement.ReleaseShowSlots();
    SetAll(PlacementState::NotReady);
    ShowFailed(placement, error);
  });
  placement.PlacementOpened.Subscribe(_agent->InterstitialOpened, onOpened);
  placement.PlacementClosed.Subscribe(_agent->InterstitialClosed, onClosed);
  placement.PlacementShowFailed.Subscribe(_agent->InterstitialShowFailed, onFailed);
  // Covers the time until the kit reports the opening. No placement counts as Ready meanwhile, so
  // a second show is ruled out by the contract.
  SetAll(PlacementState::AboutToShow);
  _agent->Call("showInterstitial", placement.Id);
}

// Offer wall

void IronSourceOfferWallAdTypeProvider::Initialize(const std::string& appKey) {
  FollowAvailability(_agent->OfferwallAvailable);
  IronSourceAdTypeProvider::Initialize(appKey);
}

void IronSourceOfferWallAdTypeProvider::Load(IronSourcePlacement& placement) {
  // The wall has nothing to fetch, so it is Ready at once, whatever IsAvailable says.
  placement.SetState(PlacementState::Ready);
  LoadFinished(placement);
}

void IronSourceOfferWallAdTypeProvider::Show(IronSourcePlacement& placement) {
  const auto onOpened = Tied(this, [this, &placement] {
    ShowStarted(placement);
    placement.PlacementOpened.Release();
    placement.SetState(PlacementState::Showing);
  });
  const auto onClosed = Tied(this, [this, &placement] {
    ShowFinished(placement);
    placement.ReleaseShowSlots();
    placement.SetState(PlacementState::Ready);
  });
  const auto onFailed = Tied(this, [this, &placement](const std::string& error) {
    ShowFailed(placement, error);
    placement.ReleaseShowSlots();
    placement.SetState(PlacementState::Ready);
  });
  // The two credit handlers outlast the closing of the wall, because ReleaseShowSlots does not
  // touch them. They wait for the answer to GetRewards.
  const auto onCredited = Tied(this, [this, &placement](const Attr& report) { OnCredited(placement, report); });
  const auto onCreditsFailed = Tied(this, [this, &placement](const std::string& error) {
    if (TakeCreditsRequest(placement)) RewardedError(placement, error);
  });
  placement.PlacementOpened.Subscribe(_agent->OfferwallOpened, onOpened);
  placement.PlacementClosed.Subscribe(_agent->OfferwallClosed, onClosed);
  placement.PlacementShowFailed.Subscribe(_agent->OfferwallShowFailed, onFailed);
  placement.PlacementAdCreditedEvent.Subscribe(_agent->OfferwallCredited, onCredited);
  placement.PlacementCreditsFailedEvent.Subscribe(_agent->OfferwallCreditsFailed, onCreditsFailed);
  _agent->Call("showOfferwall", placement.Id);
}

void IronSourceOfferWallAdTypeProvider::GetRewards(const std::string& id) {
  // The answer names no placement, so the id is kept to match it later. Only the latest id is
  // held, and only a placement that has been shown is listening for the answer.
  _creditsRequestId = id;
  _agent->Call("getOfferwallCredits");
}

bool IronSourceOfferWallAdTypeProvider::TakeCreditsRequest(IronSourcePlacement& placement) {
  // Several shown placements may hear the same report, and just the one with the requested id
  // takes it. With no request pending the optional is empty, equals no id, and the report is
  // ignored.
  if (_creditsRequestId != placement.Id) return false;
  _creditsRequestId.reset();
  placement.ReleaseRewardSlots();
  return true;
}

void IronSourceOfferWallAdTypeProvider::OnCredited(IronSourcePlacement& placement, const Attr& report) {
  if (!TakeCreditsRequest(placement)) return;
  const std::string text = report["credits"].ToString();
  // Credits come as text: "25" is paid as 25.0 with the text kept in the extra fields, while "abc"
  // ends in an error. Either way the request has already been used up.
  if (const auto credits = Engine::ParseNumber<std::int32_t>(text)) {
    RewardedReceived(placement, "", static_cast<float>(*credits),
                     {{"result", "ok"}, {"credits", text}, {"error_message", ""}});
  } else {
    RewardedError(placement, "Error parsing offer wall reward for placement " + placement.Id);
  }
}

// Banners

void IronSourceBannersAdTypeProvider::Load(IronSourcePlacement& placement) {
  const auto onLoaded = Tied(this, [this, &placement] {
    placement.ReleaseLoadSlots();
    LoadFinished(placement);
    // Goes through ShowPlacement and not Show, so that the base class does its part as well.
    ShowPlacement(placement);
  });
  const auto onFailed = Tied(this, [this, &placement](const std::string& error) {
    LoadFailed(placement, error);
    placement.ReleaseLoadSlots();
    placement.SetState(PlacementState::NotReady);
  });
  placement.PlacementLoaded.Subscribe(_agent->BannerLoaded, onLoaded);
  placement.PlacementLoadFailed.Subscribe(_agent->BannerLoadFailed, onFailed);
  constexpr int TOP = 1, BOTTOM = 2;
  // Position is read at this moment, so a later change affects the next load only. Any value but
  // Top is sent as BOTTOM.
  _agent->Call("loadBanner", "SMART", Position == BannerPosition::Top ? TOP : BOTTOM, placement.Id);
}

void IronSourceBannersAdTypeProvider::ShowPlacement(AdPlacement& placement) {
  // A listener told of the finished load may have shown the banner already. The automatic show
  // that follows then does nothing, instead of starting it twice.
  if (placement.State() != PlacementState::Showing) IronSourceAdTypeProvider::ShowPlacement(placement);
}

void IronSourceBannersAdTypeProvider::Show(IronSourcePlacement& placement) {
  // The agent has no report of a banner opening, so the show counts as started right here.
  placement.SetState(PlacementState::Showing);
  ShowStarted(placement);
  if (placement.State() == PlacementState::Showing) _agent->Call("displayBanner");  // a listener may have hidden it
}

void IronSourceBannersAdTypeProvider::Hide(AdPlacement& placement) {
  // The loaded banner remains, so it can be shown again without a load. The state changes before
  // listeners are told, which is also what Show checks when one of them hides the banner.
  placement.SetState(PlacementState::Ready);
  ShowFinished(placement);
  TrackEvent(HideEventName, placement);
  _agent->Call("hideBanner");
}

void IronSourceBannersAdTypeProvider::Destroy(AdPlacement& placement) {
  // Unlike after Hide, a new load is needed before the banner can be shown again.
  placement.SetState(PlacementState::NotReady);
  ShowFinished(placement);
  TrackEvent(DestroyEventName, placement);
  _agent->Call("destroyBanner");
}

}  // namespace Veltrane
