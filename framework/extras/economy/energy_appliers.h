/*
 * Declares the two handlers through which the economy checks and applies energy costs and rewards.
 * Checking is kept apart from applying: ValidateTyped gets only the cost or reward, while
 * SpendTyped and GrantTyped also get the shared context of the operation. Both classes work on the
 * set that an IEnergySetProvider hands out.
 */
#pragma once

#include "framework/economy/energy/energy_models.h"
#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

class EnergyCostSpender final : public TypeCostSpender<EnergyCost> {
 public:
  static void Describe(Engine::TypeBuilder<EnergyCostSpender>& type);

 protected:
  Engine::Task<bool> ValidateTyped(const EnergyCost& cost) override;
  Engine::Task<> SpendTyped(const EnergyCost& cost, std::shared_ptr<OperationContext> ctxt) override;

 private:
  // A plain pointer that starts as null; the provider is not owned here.
  IEnergySetProvider* _playerEnergyProvider = nullptr;
};

class EnergyRewardGranter final : public TypeRewardGranter<EnergyReward> {
 public:
  static void Describe(Engine::TypeBuilder<EnergyRewardGranter>& type);

 protected:
  /// Never false: a refusal is a RewardException with a message for the player.
  Engine::Task<bool> ValidateTyped(const EnergyReward& reward) override;
  Engine::Task<> GrantTyped(const EnergyReward& reward, std::shared_ptr<OperationContext> ctxt) override;

 private:
  IEnergySetProvider* _playerEnergyProvider = nullptr;
};

}  // namespace Veltrane
