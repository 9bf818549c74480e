#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/vec2_int.h"
#include "engine/object/event.h"
#include "framework/core/services/installer.h"

namespace Veltrane {
class CurrencySetReward;
}

namespace Zelkin {

class BonusWordRewardData;
class GameDataProxy;
class PlayerInventoryProvider;

/// Counts the valid words that are not a level's own, and pays for each full tier. Without tiers they earn nothing.
class BonusWordManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<BonusWordManager>& type);

  /// The word, its cells, whether it fills the tier, and that tier's reward (null without tiers); before the claim.
  Engine::Event<const std::string&, const std::vector<Engine::Vec2Int>&, bool, const Veltrane::CurrencySetReward*>
      OnWordFound;
  Engine::Event<> OnWordFoundDuplicate;
  /// The first letter of a bonus word has reached the button.
  Engine::Event<> OnBonusWordAnimCompleted;

  /// Null without tiers.
  const BonusWordRewardData* CurrentBonusWordData() const;
  bool BonusRewardCanBeClaimed() const;
  /// From 0 to 1.
  float BonusWordProgress() const;

  void IncreaseBonusWord(const std::string& word, const std::vector<Engine::Vec2Int>& selectedtilesPos);
  /// The count stays within the tier.
  void AddBonusWordCount(int amount);
  /// Pays a full tier, begins the next and saves, in one step. The top bar's counter waits for the coins to fly.
  void ClaimBonusReward();
  void FoundDuplicateBonusWord() { OnWordFoundDuplicate.Raise(); }
  void OnBonusWordAnimCompletedCallback() { OnBonusWordAnimCompleted.Raise(); }

  /// Asked at a claim: whether a view will let the coins fly. Only then is the counter held back.
  Engine::Callback<bool()> WillShowReward;

 private:
  GameDataProxy* _gameDataProxy = nullptr;
  PlayerInventoryProvider* _inventory = nullptr;
};

class BonusWordManagerInstaller final : public Veltrane::SubInstaller {
 public:
  void InstallBindings(Veltrane::IBindingContainer& container) override;
};

}  // namespace Zelkin
