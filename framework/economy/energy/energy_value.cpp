/*
 * Computes regenerating ticks from one stored moment, FullTimestamp, instead of counting them up.
 * The distance from a given time to that moment, divided by the refresh interval, tells how many
 * ticks are missing from the cap. Adding or removing normal ticks shifts the moment by whole
 * intervals, while bonus ticks are a plain counter. The public adjustments split a change into
 * these two parts, apply it, and then raise TicksChanged if the total differs.
 */
#include "framework/economy/energy/energy_value.h"

#include <algorithm>

#include "framework/core/services/services.h"
#include "framework/economy/currency/wrapping.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

// Returns null while there are no running services or no provider, which makes the energy count as
// having no configuration.
IEnergyConfig* EnergyReference::GetItem(const std::string& id) const {
  Services* services = Services::Instance();
  auto* provider = services ? services->Resolve<IEnergyConfigProvider>() : nullptr;
  return provider ? EnergyConfigProviderExtensions::Load(*provider, id) : nullptr;
}

void Describe(Engine::EnumBuilder<AddTicksMode>& values) {
  using enum AddTicksMode;
  values.Values<CapNormalAndOverflowAsBonus, CapNormalAndDiscardOverflow, Bonus>();
}

std::int64_t EnergyTicks::Total() const {
  return WrappingAdd(Normal, Bonus);
}

std::string EnergyTicks::ToString() const {
  return Engine::Format("{0}N+{1}B={2}", Normal, Bonus, Total());
}

std::int64_t BaseTickOperation::RefTimestamp() const {
  return Timestamp ? *Timestamp : TimeUtils::Timestamp();
}

void EnergyValue::Describe(Engine::TypeBuilder<EnergyValue>& type) {
  type.Field("Energy", &EnergyValue::Energy)
      .Field("FullTimestamp", &EnergyValue::FullTimestamp)
      .Field("BonusTicks", &EnergyValue::BonusTicks);
}

const IEnergyConfig* EnergyValue::UsableConfig() const {
  const IEnergyConfig* config = Config();
  // The interval must be positive because Ticks and NextNormalTickIntervalInSeconds divide by it,
  // and a negative cap would give std::clamp reversed bounds.
  return config && config->RefreshTimeInSeconds() > 0 && config->Cap() >= 0 ? config : nullptr;
}

std::int64_t EnergyValue::SecondsToFull(std::int64_t timestamp) const {
  // The min makes this 0 once the full moment has passed.
  return WrappingSubtract(FullTimestamp, std::min(timestamp, FullTimestamp));
}

std::int64_t EnergyValue::RefreshIntervalInSeconds(std::int64_t ticks) const {
  const IEnergyConfig* config = UsableConfig();
  return config ? WrappingMultiply(ticks, config->RefreshTimeInSeconds()) : 0;
}

EnergyTicks EnergyValue::Ticks(std::int64_t timestamp) const {
  const IEnergyConfig* config = UsableConfig();
  if (!config) return {};
  const std::int64_t seconds = SecondsToFull(timestamp), interval = config->RefreshTimeInSeconds();
  // Rounds up, since a tick in progress is still missing. With an interval of 60, a cap of 5 and
  // the full moment at 1000, time 850 leaves 150 seconds: 2 whole intervals and a rest make 3
  // missing, so 2 normal ticks.
  const std::int64_t missing = seconds / interval + (seconds % interval > 0);
  return {config->Cap() - std::clamp<std::int64_t>(missing, 0, config->Cap()), BonusTicks};
}

std::int64_t EnergyValue::NextNormalTickIntervalInSeconds(std::int64_t timestamp) const {
  const IEnergyConfig* config = UsableConfig();
  // The rest of the division is the time left for the current tick: 150 seconds at an interval of
  // 60 gives 30.
  return config ? SecondsToFull(timestamp) % config->RefreshTimeInSeconds() : 0;
}

bool EnergyValue::IsMaxed(std::int64_t timestamp) const {
  const IEnergyConfig* config = UsableConfig();
  // Bonus ticks count too: 2 normal and 3 bonus ticks reach a cap of 5.
  return config && TotalTicks(timestamp) >= config->Cap();
}

bool EnergyValue::CanAdjustTicks(const AddTicksOperation& operation) const {
  if (operation.TicksDelta < 1 || !UsableConfig()) return false;
  // Only the discarding mode can be refused for being maxed, as the other two turn the excess into
  // bonus ticks.
  return operation.Mode != AddTicksMode::CapNormalAndDiscardOverflow || !IsMaxed(operation.RefTimestamp());
}

bool EnergyValue::CanAdjustTicks(const RemoveTicksOperation& operation) const {
  // Without a usable configuration the total is 0, so this refuses as well.
  return operation.TicksDelta >= 1 && TotalTicks(operation.RefTimestamp()) >= operation.TicksDelta;
}

void EnergyValue::AdjustTicks(const AddTicksOperation& operation) {
  const IEnergyConfig* config = UsableConfig();
  if (!config) return;
  // The time is read once, so that the counts before and after differ by the adjustment and not by
  // regeneration.
  const std::int64_t now = operation.RefTimestamp();
  const EnergyTicks before = Ticks(now);
  const std::int64_t added = std::max<std::int64_t>(operation.TicksDelta, 0);
  // Fills the room below the cap first. With 4 normal ticks of 5, adding 3 gives 1 normal tick,
  // and the other 2 become bonus or are dropped, depending on the mode.
  const std::int64_t normal =
      operation.Mode == AddTicksMode::Bonus ? 0 : std::min(added, config->Cap() - before.Normal);
  AdjustTicks(now, normal, operation.Mode == AddTicksMode::CapNormalAndDiscardOverflow ? 0 : added - normal);
  FireTicksChanged(now, before.Total());
}

void EnergyValue::AdjustTicks(const RemoveTicksOperation& operation) {
  const std::int64_t now = operation.RefTimestamp();
  const std::int64_t totalBefore = TotalTicks(now);
  // A negative delta counts as 0, which also keeps the upper bound of the clamp below from falling
  // under its lower one.
  const std::int64_t removed = std::max<std::int64_t>(operation.TicksDelta, 0);
  const std::int64_t bonus = std::clamp<std::int64_t>(BonusTicks, 0, removed);
  // Bonus ticks go first and normal ticks cover the rest: removing 3 with 2 bonus ticks passes -1
  // normal and -2 bonus.
  AdjustTicks(now, bonus - removed, -bonus);
  FireTicksChanged(now, totalBefore);
}

void EnergyValue::AdjustTicks(std::int64_t timestamp, std::int64_t normalTicksDelta, std::int64_t bonusTicksDelta) {
  const IEnergyConfig* config = UsableConfig();
  if (!config) return;
  // A full energy may have its full moment in the past, so the shift starts from the later of that
  // and now. Otherwise a removed tick could appear already regenerated. Removing 1 tick at 850
  // with a full moment of 1000 and an interval of 60 moves it to 1060, and the next tick is still
  // 30 seconds away.
  const std::int64_t moved =
      WrappingSubtract(std::max(FullTimestamp, timestamp), RefreshIntervalInSeconds(normalTicksDelta));
  // Limits the wait to a whole refill from now, so no more ticks than the cap can be missing.
  FullTimestamp = std::min(moved, WrappingAdd(timestamp, RefreshIntervalInSeconds(config->Cap())));
  BonusTicks = std::max<std::int64_t>(WrappingAdd(BonusTicks, bonusTicksDelta), 0);
}

void EnergyValue::FireTicksChanged(std::int64_t timestamp, std::int64_t totalBefore) {
  // Must run after the adjustment and with the same timestamp that totalBefore was taken for.
  const EnergyTicks ticks = Ticks(timestamp);
  if (ticks.Total() != totalBefore) TicksChanged.Raise(ticks.Normal, ticks.Bonus);
}

bool EnergyValue::operator==(const EnergyValue& other) const {
  // The configuration set by SetConfig and the listeners of TicksChanged take no part in equality.
  return Energy == other.Energy && FullTimestamp == other.FullTimestamp && BonusTicks == other.BonusTicks;
}

std::string EnergyValue::ToString() const {
  // Prints the stored full moment, not a tick count, so the text does not depend on the time.
  return Engine::Format("{0}={1}+{2}", Energy.Id(), FullTimestamp, BonusTicks);
}

}  // namespace Veltrane
