/*
 * Builds one listener object that turns the kit's callbacks into the agent's events, then gives it
 * to the kit. Callbacks with plain values are raised as they come, and those with a JSON text are
 * parsed first.
 */
#include "framework/marketing/ads/ironsource/providers/iron_source_agent.h"

#include "framework/data/attr/json_attr_parser.h"
#include "framework/util/phone/main_thread_listener.h"

namespace Veltrane {

void IronSourceAgent::Listen() {
  const auto listener = std::make_shared<MainThreadListener>(ListenerInterface);
  // The types are taken from the event, stripped of const and reference: an ErrorEvent carries
  // const std::string&, but its callback is registered for std::string. The handler keeps a
  // reference to the event, which works after Listen has returned because the events are members
  // of the agent.
  const auto raise = [&]<class... Values>(const char* method, Engine::Event<Values...>& event) {
    listener->On<std::remove_cvref_t<Values>...>(
        method, Engine::Tied(this, [&event](Values... values) { event.Raise(values...); }));
  };
  const auto raiseRecord = [&](const char* method, RecordEvent& event) {
    listener->On<std::string>(method, Engine::Tied(this, [&event](const std::string& json) {
                                event.Raise(JsonAttrParser::SimpleParse(json));
                              }));
  };
  raise("onRewardedVideoAvailabilityChanged", RewardedVideoAvailabilityChanged);
  raise("onRewardedVideoOpened", RewardedVideoOpened);
  raise("onRewardedVideoClosed", RewardedVideoClosed);
  raise("onRewardedVideoShowFailed", RewardedVideoShowFailed);
  raiseRecord("onRewardedVideoRewarded", RewardedVideoRewarded);
  raise("onInterstitialReady", InterstitialReady);
  raise("onInterstitialLoadFailed", InterstitialLoadFailed);
  raise("onInterstitialOpened", InterstitialOpened);
  raise("onInterstitialClosed", InterstitialClosed);
  raise("onInterstitialShowFailed", InterstitialShowFailed);
  raise("onOfferwallAvailable", OfferwallAvailable);
  raise("onOfferwallOpened", OfferwallOpened);
  raise("onOfferwallClosed", OfferwallClosed);
  raise("onOfferwallShowFailed", OfferwallShowFailed);
  raiseRecord("onOfferwallCredited", OfferwallCredited);
  raise("onOfferwallCreditsFailed", OfferwallCreditsFailed);
  raise("onBannerLoaded", BannerLoaded);
  raise("onBannerLoadFailed", BannerLoadFailed);
  raiseRecord("onImpressionData", ImpressionData);
  // Comes last, so that every handler is in place before the kit can report anything.
  Call("setListener", listener);
}

}  // namespace Veltrane
