#include "game/features/ads/placeholder/placeholder_ad_network.h"

#include "engine/files/resources.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/marketing/ads/audiencenetwork/fb_audience_network_manager.h"
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"
#include "framework/util/phone/phone_side.h"
#include "game/features/ads/placeholder/placeholder_ad_card.h"

namespace Zelkin {

using Engine::Tied;
using Veltrane::AttrDic;
using Veltrane::IronSourceAgent;
using Veltrane::JsonAttrSerializer;
using Veltrane::PhoneCall;

void PlaceholderAdNetwork::Describe(Engine::TypeBuilder<PlaceholderAdNetwork>& type) {
  type.Initializer(&PlaceholderAdNetwork::Provide);
}

void PlaceholderAdNetwork::Provide() {
  Veltrane::Phone::Get().Provide(Veltrane::FbAudienceNetworkManager::AndroidBridge);
  Veltrane::PhoneClassBuilder kit = Veltrane::Phone::Get().Provide(IronSourceAgent::ClassName);
  // These answers are fixed, so a caller that polls sees both video kinds ready even before init
  // or a load.
  kit.Method("isRewardedVideoAvailable", true)
      .Method("isInterstitialReady", true)
      .Method("isOfferwallAvailable", false);

  const auto answer = [&](const char* method, auto body) {
    kit.Method(method, Engine::Callback<void(const PhoneCall&)>(Tied(this, body)));
  };
  answer("setListener",
         [this](const PhoneCall& call) { _listener = call.Get<std::shared_ptr<Veltrane::PhoneListener>>(0); });
  // Nothing has to be fetched, so availability is reported from within the init call itself.
  answer("init", [this](const PhoneCall&) { Report("onRewardedVideoAvailabilityChanged", {true}); });
  answer("showRewardedVideo", [this](const PhoneCall& call) {
    ShowCard("onRewardedVideo", IronSourceAgent::REWARDED_VIDEO, call.Get<std::string>(0));
  });
  answer("loadInterstitial", [this](const PhoneCall&) { Report("onInterstitialReady"); });
  answer("showInterstitial", [this](const PhoneCall& call) {
    ShowCard("onInterstitial", IronSourceAgent::INTERSTITIAL, call.Get<std::string>(0));
  });
  answer("showOfferwall", [this](const PhoneCall&) { Report("onOfferwallShowFailed", {"There is no offer wall"}); });
  answer("loadBanner", [this](const PhoneCall& call) {
    // The placement is kept because displayBanner reads none from its own call, and the impression
    // report needs it.
    _bannerPlacement = call.Get<std::string>(2);
    Report("onBannerLoaded");
  });
  answer("displayBanner", [this](const PhoneCall&) { ShowStrip(_bannerPlacement); });
  for (const char* method : {"hideBanner", "destroyBanner"}) {
    // Emptying _strip lets the next displayBanner create a new strip; ShowStrip does nothing while
    // one is held.
    answer(method, [this](const PhoneCall&) { Engine::Destroy(std::exchange(_strip, nullptr).Get()); });
  }
}

// With "onInterstitial" as kind, the reports are onInterstitialOpened and onInterstitialClosed, or
// onInterstitialShowFailed alone when no card could be opened.
void PlaceholderAdNetwork::ShowCard(const std::string& kind, const std::string& adUnit, const std::string& placement) {
  PlaceholderAdCard::Show show{.IsRewarded = adUnit == IronSourceAgent::REWARDED_VIDEO};
  // The impression is reported when the card has started, not when it is requested, so a failed
  // opening counts none.
  show.OnOpened = Tied(this, [this, kind, adUnit, placement] {
    Report(kind + "Opened");
    ReportImpression(adUnit, placement);
  });
  // Only a rewarded card gets an OnFinished. It fires when the countdown ends while the card is
  // still open, so the reward report comes before the closed one.
  if (show.IsRewarded) {
    const AttrDic reward{{"placementName", placement}, {"rewardName", "video"}, {"rewardAmount", 1}};
    show.OnFinished =
        Tied(this, [this, reward] { Report("onRewardedVideoRewarded", {JsonAttrSerializer().Serialize(reward)}); });
  }
  show.OnClosed = Tied(this, [this, kind] { Report(kind + "Closed"); });
  if (!PlaceholderAdCard::Open(show)) Report(kind + "ShowFailed", {"There is no screen to show it on"});
}

void PlaceholderAdNetwork::ShowStrip(const std::string& placement) {
  const auto strip = Engine::Resources::Get().Load<Engine::SceneObject>("ads/banner");
  // A strip already on display stays as it is, and no second impression is reported for it.
  if (_strip || !strip) return;
  _strip = &Engine::Instantiate(*strip);
  ReportImpression(IronSourceAgent::BANNER, placement);
}

void PlaceholderAdNetwork::ReportImpression(const std::string& adUnit, const std::string& placement) {
  // The impression travels as JSON text in a single argument, as the reward does.
  const AttrDic impression{{"adNetwork", "placeholder"}, {"adUnit", adUnit}, {"placement", placement}};
  Report("onImpressionData", {JsonAttrSerializer().Serialize(impression)});
}

void PlaceholderAdNetwork::Report(const std::string& method, const std::vector<Veltrane::PhoneValue>& arguments) {
  if (_listener) _listener->Receive(method, arguments);
}

}  // namespace Zelkin
