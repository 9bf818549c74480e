#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/callback.h"

namespace Engine {
class Component;
}
namespace Veltrane {
class CurrencySetReward;
class UIScreen;
}  // namespace Veltrane

namespace Zelkin {

/// What follows a won level, in every mode that has levels.
struct WonLevel {
  /// Pays its reward, which may be null or empty, moves the player on, saves and sends: in one step, so that no kill of
  /// the program can repeat the reward or lose the level.
  static void Complete(int level, std::shared_ptr<Veltrane::CurrencySetReward> reward);
  /// Opens the level end, as soon as nothing lies over the game's screen. Its play button closes it and plays on.
  static void Celebrate(const Engine::Component& game, const Veltrane::UIScreen* levelEnd,
                        std::vector<std::string> words, Engine::Action playOn);
};

}  // namespace Zelkin
