#pragma once

#include <map>

#include "engine/object/event.h"
#include "game/features/prizewheel/spinning_wheel_entry.h"
#include "game/features/prizewheel/spinning_wheel_theme.h"

namespace Veltrane {
class CurrencyCost;
class ITutorialManagerModelSource;
}  // namespace Veltrane

namespace Zelkin {

class GameDataProxy;
class GameModeManager;
class PlayerInventoryProvider;
class RewardedAdsManager;
class SpinningWheelModel;
class SpinningWheelPlayerModel;

/// Where a wheel is shown. Each place remembers its own drawn slice.
enum class SpinningWheelSection { Free = 0, Premium = 1, Trivia = 2 };

/// The one service behind all wheels of prizes: tickets, slices, draws and grants.
class ISpinningWheelManager {
 public:
  virtual ~ISpinningWheelManager() = default;

  /// Null in a mode without wheels.
  virtual const SpinningWheelModel* Model() const = 0;
  /// The player holds its ticket. A null theme is logged.
  virtual bool CanSpin(const WheelTheme& theme) const = 0;
  /// A rewarded video can pay for a spin of the free wheel.
  virtual bool CanWatchAd() const = 0;
  /// The free and the premium wheel of the moment; null where there is none.
  virtual WheelTheme ActiveTheme() const = 0;
  virtual WheelTheme VipTheme() const = 0;
  virtual std::string ActiveTicket() const = 0;
  virtual bool IsPremiumWheelUnlocked() const = 0;
  virtual bool IsFreeWheelTutorialCompleted() const = 0;
  /// What the player holds.
  virtual std::int64_t StandardTicket() const = 0;
  virtual std::int64_t VipTicket() const = 0;
  /// Takes one of its tickets; nothing happens to a player without one.
  virtual void SpendTicket(const WheelTheme& theme) = 0;

  Engine::Event<const WheelList&> RewardsUpdated;
  Engine::Event<const WheelEntry&> DrawCompleted;

  /// Makes the theme's slices, and announces them. It keeps them for the whole run.
  virtual const WheelList& GenerateNewRewards(const WheelTheme& theme, int rewardSlots) = 0;
  /// Copies of its slices.
  virtual std::vector<SpinningWheelEntry> GetRewardList(const WheelTheme& theme) const = 0;
  /// One weighted draw from its slices; null, with an error, before they are made.
  virtual WheelEntry NextReward(const WheelTheme& theme) = 0;
  /// The draw of a spin. It stays the same until it is granted.
  virtual WheelEntry GetRandomRewardFromThePool(SpinningWheelSection section, const WheelTheme& theme) = 0;
  /// Grants the prize, takes the ticket if the player holds one, and saves, all in one step.
  virtual void GiveReward(SpinningWheelSection section, const WheelTheme& theme, const WheelEntry& reward) = 0;
};

class SpinningWheelManager final : public Engine::Object, public ISpinningWheelManager {
 public:
  static constexpr const char* FREE_WHEEL_TUTORIAL_ID = "free_wheel_intro_tutorial";
  static constexpr const char* PREMIUM_WHEEL_TUTORIAL_ID = "premium_wheel_intro_tutorial";

  static void Describe(Engine::TypeBuilder<SpinningWheelManager>& type);

  const SpinningWheelModel* Model() const override;
  bool CanSpin(const WheelTheme& theme) const override { return HasTicketsToSpin(theme); }
  bool CanWatchAd() const override { return HasAdsToShow(); }
  WheelTheme ActiveTheme() const override;
  WheelTheme VipTheme() const override;
  std::string ActiveTicket() const override;
  bool IsPremiumWheelUnlocked() const override;
  bool IsFreeWheelTutorialCompleted() const override { return IsTutorialCompleted(FREE_WHEEL_TUTORIAL_ID); }
  std::int64_t StandardTicket() const override;
  std::int64_t VipTicket() const override;
  void SpendTicket(const WheelTheme& theme) override;
  const WheelList& GenerateNewRewards(const WheelTheme& theme, int rewardSlots) override;
  std::vector<SpinningWheelEntry> GetRewardList(const WheelTheme& theme) const override;
  WheelEntry NextReward(const WheelTheme& theme) override;
  WheelEntry GetRandomRewardFromThePool(SpinningWheelSection section, const WheelTheme& theme) override;
  void GiveReward(SpinningWheelSection section, const WheelTheme& theme, const WheelEntry& reward) override;

  bool HasTicketsToSpin(const WheelTheme& theme) const;
  bool HasAdsToShow() const;
  static std::shared_ptr<Veltrane::CurrencyCost> GetTicketCost(const SpinningWheelTheme& theme);
  /// Null where there is no free wheel.
  std::shared_ptr<Veltrane::CurrencyCost> ActiveTicketCost() const;
  /// A slice by its place on the wheel, or the last one for a place behind it; null before they are made.
  WheelEntry GetRewardByIndex(const WheelTheme& theme, int index) const;
  /// Makes a slice the result of the next draws there, until it is granted. One of another wheel is ignored.
  void SaveRewardIndex(SpinningWheelSection section, const WheelTheme& theme, const WheelEntry& entry);
  bool IsPremiumWheelTutorialCompleted() const { return IsTutorialCompleted(PREMIUM_WHEEL_TUTORIAL_ID); }
  /// After the tutorial, unless it last opened by itself on this day of the month.
  bool CanAutoSurfaceFreeSpinWheelPopup() const;

 private:
  bool IsTutorialCompleted(const char* id) const;
  /// The slice that was drawn there and is not granted yet; below 0 for none.
  int& StoredIndex(SpinningWheelSection section) const;
  /// Null before its slices are made.
  const WheelList* ListOf(const WheelTheme& theme) const;

  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;
  PlayerInventoryProvider* _playerInventoryProvider = nullptr;
  RewardedAdsManager* _rewardedAdsManager = nullptr;
  Veltrane::ITutorialManagerModelSource* _tutorialManagerModelSource = nullptr;
  SpinningWheelPlayerModel* _spinningWheelPlayerModel = nullptr;  // the run's, not the saved one

  std::map<WheelTheme, WheelList> _cacheListWeights;
};

}  // namespace Zelkin
