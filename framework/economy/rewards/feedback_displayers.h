/*
 * Typed feedback displayers, which plug into TypeRewardFeedbackDisplayer by overriding
 * DisplayTyped for a single reward kind. The set displayer builds on another displayer, while the
 * pack displayer depends on a screen prefab.
 */
#pragma once

#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

class IGameEventDispatcher;
class UIScreen;

// None of them waits for what it shows.

/// Tells the counters.
class CurrencyFeedbackDisplayer final : public TypeRewardFeedbackDisplayer<CurrencyReward> {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyFeedbackDisplayer>& type);

 protected:
  Engine::Task<> DisplayTyped(const CurrencyReward& reward, Engine::Ref<Engine::Transform> source,
                              std::string tag) override;

 private:
  IGameEventDispatcher* _gameEventDispatcher = nullptr;
};

/// Shows each currency of the set.
class CurrencySetFeedbackDisplayer final : public TypeRewardFeedbackDisplayer<CurrencySetReward> {
 public:
  static void Describe(Engine::TypeBuilder<CurrencySetFeedbackDisplayer>& type);

 protected:
  Engine::Task<> DisplayTyped(const CurrencySetReward& reward, Engine::Ref<Engine::Transform> source,
                              std::string tag) override;

 private:
  // Called through DisplayFeedback with one part of the set at a time, so it has to accept single
  // currencies.
  IRewardFeedbackDisplayer* _currencyFeedbackDisplayer = nullptr;
};

/// Opens the rewards-received screen.
class PackFeedbackDisplayer final : public TypeRewardFeedbackDisplayer<PackReward> {
 public:
  // Has to be set from outside, as it is not injected. While it is null, a pack only leaves a
  // warning in the log.
  Engine::Ref<UIScreen> RewardsReceivedScreenPrefab;

 protected:
  Engine::Task<> DisplayTyped(const PackReward& pack, Engine::Ref<Engine::Transform> source, std::string tag) override;
};

}  // namespace Veltrane
