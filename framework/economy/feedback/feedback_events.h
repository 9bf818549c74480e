#pragma once

#include "engine/scene/transform.h"
#include "framework/core/events/game_event.h"
#include "framework/economy/models/transaction.h"

namespace Veltrane {

/// Asks the counters of a tag to show a reward flying to them.
struct ViewCurrencyRewardEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<ViewCurrencyRewardEvent>&) {}
  static constexpr const char* HudTag = "HUD";
  ViewCurrencyRewardEvent(const CurrencyReward& reward, Engine::Transform* startTransform, std::string tag = HudTag)
      : Reward(reward), StartTransform(startTransform), Tag(std::move(tag)) {}

  CurrencyReward Reward;
  Engine::Ref<Engine::Transform> StartTransform;  // may be null
  std::string Tag;
};

/// Asks the counters to show a cost flying away from them.
struct ViewCurrencyCostEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<ViewCurrencyCostEvent>&) {}
  ViewCurrencyCostEvent(const CurrencyCost& cost, Engine::Transform* targetTransform)
      : Cost(cost), TargetTransform(targetTransform) {}

  CurrencyCost Cost;
  Engine::Ref<Engine::Transform> TargetTransform;
};

}  // namespace Veltrane
