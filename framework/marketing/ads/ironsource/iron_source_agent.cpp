/*
 * Turns the kit's callbacks into events on IronSourceAgent. Listen gives the kit a receiver, whose
 * constructor ties each callback name to one of three handler templates, for callbacks that carry
 * nothing, a plain value or a JSON record. All three go through Post, which raises the matching
 * event on the main thread, so subscribers do not run on the thread that the kit called from.
 */
#include "framework/marketing/ads/ironsource/iron_source_agent.h"

#include "engine/frame/loop.h"
#include "framework/data/attr/json_attr_parser.h"

namespace Veltrane {

namespace {

class IronSourceEventReceiver final : public Engine::PhoneListener {
 public:
  explicit IronSourceEventReceiver(IronSourceAgent* agent)
      : PhoneListener(IronSourceAgent::ListenerInterface), _agent(agent) {
    using Agent = IronSourceAgent;
    using Self = IronSourceEventReceiver;
    // The value type must be spelled out for a bool, because OnValue takes a std::string by
    // default.
    Answer("onRewardedVideoAvailabilityChanged", &Self::OnValue<&Agent::RewardedVideoAvailabilityChanged, bool>);
    Answer("onRewardedVideoOpened", &Self::OnSignal<&Agent::RewardedVideoOpened>);
    Answer("onRewardedVideoClosed", &Self::OnSignal<&Agent::RewardedVideoClosed>);
    Answer("onRewardedVideoShowFailed", &Self::OnValue<&Agent::RewardedVideoShowFailed>);
    Answer("onRewardedVideoRewarded", &Self::OnRecord<&Agent::RewardedVideoRewarded>);
    Answer("onInterstitialReady", &Self::OnSignal<&Agent::InterstitialReady>);
    Answer("onInterstitialLoadFailed", &Self::OnValue<&Agent::InterstitialLoadFailed>);
    Answer("onInterstitialOpened", &Self::OnSignal<&Agent::InterstitialOpened>);
    Answer("onInterstitialClosed", &Self::OnSignal<&Agent::InterstitialClosed>);
    Answer("onInterstitialShowFailed", &Self::OnValue<&Agent::InterstitialShowFailed>);
    Answer("onOfferwallAvailable", &Self::OnValue<&Agent::OfferwallAvailable, bool>);
    Answer("onOfferwallOpened", &Self::OnSignal<&Agent::OfferwallOpened>);
    Answer("onOfferwallClosed", &Self::OnSignal<&Agent::OfferwallClosed>);
    Answer("onOfferwallShowFailed", &Self::OnValue<&Agent::OfferwallShowFailed>);
    Answer("onOfferwallCredited", &Self::OnRecord<&Agent::OfferwallCredited>);
    Answer("onOfferwallCreditsFailed", &Self::OnValue<&Agent::OfferwallCreditsFailed>);
    Answer("onBannerLoaded", &Self::OnSignal<&Agent::BannerLoaded>);
    Answer("onBannerLoadFailed", &Self::OnValue<&Agent::BannerLoadFailed>);
    Answer("onImpressionData", &Self::OnRecord<&Agent::ImpressionData>);
  }

 private:
  // Report is a pointer to one of the agent's events, fixed at compile time, so this one body
  // serves each callback that has no arguments.
  template <auto Report>
  void OnSignal() {
    Post(Report);
  }

  template <auto Report, class Value = std::string>
  void OnValue(Value value) {
    Post(Report, value);
  }

  template <auto Report>
  void OnRecord(const std::string& json) {
    // Parsing happens on the calling thread; the main thread gets the result and not the text.
    Post(Report, JsonAttrParser::SimpleParse(json));
  }

  void Post(auto report, auto... arguments) const {
    // Captured by value, because the callback may have returned long before the main loop gets to
    // this.
    Engine::Loop::RunOnMainThread([agent = _agent, report, arguments...] {
      // Tested here and not when posting, since the agent may go away in between. The report is
      // then dropped.
      if (agent) (agent.Get()->*report).Raise(arguments...);
    });
  }

  const Engine::Ref<IronSourceAgent> _agent;
};

}  // namespace

void IronSourceAgent::Listen() {
  Call("setListener", std::make_shared<IronSourceEventReceiver>(this));
}

}  // namespace Veltrane
