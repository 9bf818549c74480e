#pragma once

#include <string>
#include <vector>

#include "framework/marketing/ads/ad_placement.h"
#include "framework/marketing/ads/ad_type.h"

namespace Veltrane {

/// An Engine::Object that is added to a type provider once, and is notified through each of the kinds that it implements.
class IAdListener {
 public:
  virtual ~IAdListener() = default;
};

class IAdStateListener : public virtual IAdListener {
 public:
  virtual void OnStateChanged(AdTypeState oldState, AdTypeState newState) = 0;
};

class IAdLoadListener : public virtual IAdListener {
 public:
  virtual void OnLoadStarted(AdPlacement&) {}
  virtual void OnLoadCompleted(AdPlacement&) {}
  virtual void OnLoadError(AdPlacement& placement, const std::string& error) = 0;
};

class IAdShowListener : public virtual IAdListener {
 public:
  virtual void OnShowStarted(AdPlacement&) {}
  virtual void OnShowFinished(AdPlacement&) {}
  virtual void OnShowError(AdPlacement& placement, const std::string& error) = 0;
};

class IAdRewardListener : public virtual IAdListener {
 public:
  virtual void OnRewardReceived(AdPlacement& placement, const std::string& rewardName, float rewardAmount) = 0;
  virtual void OnRewardError(AdPlacement&, const std::string&) {}
};

/// The listeners of one type provider, held weakly.
class EventEmitter {
 public:
  /// Throws std::invalid_argument for what is no Engine::Object.
  void AddListener(IAdListener* listener) {
    RemoveListener(listener);
    _listeners.emplace_back(listener);
  }
  void RemoveListener(IAdListener* listener) { std::erase(_listeners, listener); }

  /// Calls the listeners of the method's kind: `Emit(&IAdLoadListener::OnLoadStarted, placement)`.
  template <class Kind, class... Parameters, class... Args>
  void Emit(void (Kind::*method)(Parameters...), Args&&... args) const {
    const auto snapshot = _listeners;
    for (const auto& listener : snapshot) {
      if (auto* typed = dynamic_cast<Kind*>(listener.Get())) (typed->*method)(args...);
    }
  }

 private:
  std::vector<Engine::Ref<IAdListener>> _listeners;
};

}  // namespace Veltrane
