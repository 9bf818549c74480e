/*
 * Defines the messages exchanged with the HUD as small structs that carry their data and no
 * behaviour. The first group reports rewards and costs to show, and the second reports what the
 * HUD needs, has finished or was clicked on. Describe exposes a field or a publishing mark only
 * for some of them; the others are filled through their constructors.
 */
#pragma once

#include "engine/scene/transform.h"
#include "framework/core/events/game_event.h"
#include "framework/economy/energy/energy_models.h"

namespace Veltrane {

// What the HUD is told

struct EnergyRewardEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<EnergyRewardEvent>&) {}
  EnergyRewardEvent(std::int64_t amount, Engine::Vec3 startPosition) : Amount(amount), StartPosition(startPosition) {}
  std::int64_t Amount;
  // A copied position, so unlike the events that hold a transform this one needs no scene object
  // to start from.
  Engine::Vec3 StartPosition;  // in the world
};

// Carries an amount but no energy id, as EnergyRewardEvent does, so a listener cannot tell from it
// which energy is meant.
struct EnergyCostEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<EnergyCostEvent>&) {}
  EnergyCostEvent(std::int64_t amount, Engine::Transform* target) : Amount(amount), TargetTransform(target) {}
  std::int64_t Amount;
  // Built from a raw pointer but kept as an engine reference.
  Engine::Ref<Engine::Transform> TargetTransform;
};

struct ExperienceRewardEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<ExperienceRewardEvent>&) {}
  ExperienceRewardEvent(std::uint32_t amount, Engine::Transform* start, bool grantReward)
      : Amount(amount), StartTransform(start), GrantReward(grantReward) {}
  std::uint32_t Amount;
  Engine::Ref<Engine::Transform> StartTransform;
  // Tells a listener whether the amount is still to be granted or the event is for show only, so
  // that experience is not added twice.
  bool GrantReward;  // the game has yet to add it to the player
};

/// Lets the play button show what a start cost.
struct ExpendEnergyEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<ExpendEnergyEvent>&) {}
  explicit ExpendEnergyEvent(std::shared_ptr<EnergyCost> expenditure) : Expenditure(std::move(expenditure)) {}
  // Shared with the sender, not copied: a change to the cost is visible to whoever else holds it.
  std::shared_ptr<EnergyCost> Expenditure;
};

// What the HUD tells

struct NeedEnergyEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<NeedEnergyEvent>& type) {
    // The described name starts in lower case, unlike the member. Data written under that name
    // depends on it, so renaming the member must leave it alone.
    type.Field("shopItemTitle", &NeedEnergyEvent::ShopItemTitle);
  }
  // The default argument allows an event without a title, which can then be filled through the
  // described field.
  explicit NeedEnergyEvent(std::string shopItemTitle = "") : ShopItemTitle(std::move(shopItemTitle)) {}
  std::string ShopItemTitle;
};

struct HudCurrencyFeedbackFinishedEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<HudCurrencyFeedbackFinishedEvent>& type) {
    // This mark is also on the energy counterpart and on GameStartEvent, while the other events
    // here go without it.
    type.Mark(PublishGameEventAssetAttribute{});
  }
  explicit HudCurrencyFeedbackFinishedEvent(CurrencyReference currency) : Currency(std::move(currency)) {}
  // Names which currency's feedback ended, without an amount.
  CurrencyReference Currency;
};

struct HudEnergyFeedbackFinishedEvent : IGameEvent {
  static void Describe(Engine::TypeBuilder<HudEnergyFeedbackFinishedEvent>& type) {
    type.Mark(PublishGameEventAssetAttribute{});
  }
  explicit HudEnergyFeedbackFinishedEvent(EnergyReference energy) : Energy(std::move(energy)) {}
  EnergyReference Energy;
};

// Carries no data: its type is the whole message, as with HudPortraitClickedEvent.
struct GameStartEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<GameStartEvent>& type) { type.Mark(PublishGameEventAssetAttribute{}); }
};

struct HudPortraitClickedEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<HudPortraitClickedEvent>&) {}
};

}  // namespace Veltrane
