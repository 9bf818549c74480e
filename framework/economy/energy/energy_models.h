#pragma once

#include "framework/economy/energy/energy_set.h"
#include "framework/economy/models/economy_exception.h"
#include "framework/economy/models/transaction.h"

namespace Veltrane {

class EnergyCostException : public CostException {
 public:
  using CostException::CostException;
};

class EnergyCost final : public Engine::Object, public ICost {
 public:
  static void Describe(Engine::TypeBuilder<EnergyCost>& type);
  explicit EnergyCost(std::string id = "", std::int64_t amount = 0) : Reference(std::move(id)), Amount(amount) {}

  EnergyReference Reference;
  std::int64_t Amount;
  std::optional<std::int64_t> RefTimeStamp;  // without one: the moment of use

  RemoveTicksOperation Operation() const { return {{Amount, RefTimeStamp}}; }
};

class EnergyReward final : public Engine::Object, public IReward {
 public:
  static void Describe(Engine::TypeBuilder<EnergyReward>& type);
  explicit EnergyReward(std::string id = "", std::int64_t amount = 0, AddTicksMode mode = {})
      : Reference(std::move(id)), Amount(amount), Mode(mode) {}

  EnergyReference Reference;
  std::int64_t Amount;
  AddTicksMode Mode;
  std::optional<std::int64_t> RefTimeStamp;

  AddTicksOperation Operation() const { return {{Amount, RefTimeStamp}, Mode}; }
  /// With one of the same energy. The sum keeps its overflow as bonus when either would, and else discards it.
  std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>& other) const override;
};

}  // namespace Veltrane
