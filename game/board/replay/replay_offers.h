#pragma once

#include <memory>
#include <string>

#include "engine/object/callback.h"

namespace Zelkin {

class GameConfig;
class TimedHintManager;
enum class AdsSource;

/// Offers more time, or more tries, for gold or a video when a level would be lost otherwise.
class ReplayOffers final : public Engine::Object {
 public:
  /// The free hints wait during an offer, or they could win the level behind it.
  ReplayOffers(const GameConfig& config, std::shared_ptr<TimedHintManager> timedHints)
      : _config(config), _timedHints(std::move(timedHints)) {}

  void ShowReplayTimePopup(Engine::Action noPressed, Engine::Action yesPressed);
  void ShowReplayBombPopup(Engine::Action noPressed, Engine::Action yesPressed);
  void ShowPayOrWatchVideoPopup(Engine::Action noPressed, Engine::Action yesPressed, const char* goldCostKey,
                                const char* titleKey, const char* extraTriesKey, AdsSource adsSource,
                                std::string trackingSubcategory);

 private:
  const GameConfig& _config;
  std::shared_ptr<TimedHintManager> _timedHints;
};

}  // namespace Zelkin
