#pragma once

#include "engine/object/event.h"
#include "framework/economy/energy/energy_config.h"

namespace Veltrane {

/// How an addition treats the cap.
enum class AddTicksMode {
  CapNormalAndOverflowAsBonus,  // what does not fit becomes bonus ticks
  CapNormalAndDiscardOverflow,  // what does not fit is lost
  Bonus                         // all of it becomes bonus ticks
};
void Describe(Engine::EnumBuilder<AddTicksMode>& values);

struct EnergyTicks {
  std::int64_t Normal = 0, Bonus = 0;
  std::int64_t Total() const;
  /// "4N+2B=6"
  std::string ToString() const;
};

struct BaseTickOperation {
  std::int64_t TicksDelta = 0;
  std::optional<std::int64_t> Timestamp = std::nullopt;
  /// Its own timestamp, or else the game clock's now.
  std::int64_t RefTimestamp() const;
};
struct AddTicksOperation : BaseTickOperation {
  AddTicksMode Mode{};
};
struct RemoveTicksOperation : BaseTickOperation {};

/// The state of one energy: when its normal ticks will be full again, and its bonus ticks, which may exceed the cap, never
/// regenerate and are spent first. Nothing runs: counts are computed for a timestamp of the game clock.
///
/// Without a configuration, or with an interval below 1, it counts 0 and refuses every change, so that it is still
/// there when its configuration returns.
class EnergyValue {
 public:
  static void Describe(Engine::TypeBuilder<EnergyValue>& type);
  EnergyValue() = default;
  EnergyValue(std::string id, std::int64_t fullTimestamp, std::int64_t bonusTicks)
      : Energy(std::move(id)), FullTimestamp(fullTimestamp), BonusTicks(bonusTicks) {}

  EnergyReference Energy;
  std::int64_t FullTimestamp = 0;
  std::int64_t BonusTicks = 0;
  /// With the normal and the bonus ticks, when an adjustment changed the total.
  Engine::Event<std::int64_t, std::int64_t> TicksChanged;

  /// Null when there is none.
  const IEnergyConfig* Config() const { return _config ? _config : Energy.Get(); }
  /// In place of the reference's. It must outlive this value.
  void SetConfig(const IEnergyConfig* config) { _config = config; }

  std::int64_t RefreshIntervalInSeconds(std::int64_t ticks) const;
  EnergyTicks Ticks(std::int64_t timestamp) const;
  std::int64_t NormalTicks(std::int64_t timestamp) const { return Ticks(timestamp).Normal; }
  std::int64_t TotalTicks(std::int64_t timestamp) const { return Ticks(timestamp).Total(); }
  /// 0 when it is full, and at the very second of a tick.
  std::int64_t NextNormalTickIntervalInSeconds(std::int64_t timestamp) const;
  bool IsMaxed(std::int64_t timestamp) const;

  bool CanAdjustTicks(const AddTicksOperation& operation) const;
  bool CanAdjustTicks(const RemoveTicksOperation& operation) const;
  void AdjustTicks(const AddTicksOperation& operation);
  void AdjustTicks(const RemoveTicksOperation& operation);
  /// Without notifying. The tick in progress keeps its progress.
  void AdjustTicks(std::int64_t timestamp, std::int64_t normalTicksDelta, std::int64_t bonusTicksDelta);

  bool operator==(const EnergyValue& other) const;
  std::string ToString() const;

 private:
  const IEnergyConfig* UsableConfig() const;
  std::int64_t SecondsToFull(std::int64_t timestamp) const;
  void FireTicksChanged(std::int64_t timestamp, std::int64_t totalBefore);

  const IEnergyConfig* _config = nullptr;
};

}  // namespace Veltrane
