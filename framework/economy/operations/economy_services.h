#pragma once

#include <memory>
#include <string>

#include "engine/frame/task.h"
#include "engine/scene/transform.h"
#include "framework/economy/models/economy_exception.h"
#include "framework/economy/models/operation_context.h"
#include "framework/economy/models/transaction.h"

namespace Veltrane {

// Features never change the wallet themselves: they hand a model to one of these services. A failure is the task's
// exception. Currency and energy operations are complete when the call returns. The context may be null.

template <class Model>
class IEconomyModelValidator {
 public:
  virtual ~IEconomyModelValidator() = default;
  /// Whether the operation would be accepted now. Changes nothing.
  virtual Engine::Task<bool> Validate(std::shared_ptr<Model> model) = 0;
};

class ICostSpender : public virtual IEconomyModelValidator<ICost> {
 public:
  virtual Engine::Task<> Spend(std::shared_ptr<ICost> cost, std::shared_ptr<OperationContext> ctxt) = 0;
};

class IRewardGranter : public virtual IEconomyModelValidator<IReward> {
 public:
  virtual Engine::Task<> Grant(std::shared_ptr<IReward> reward, std::shared_ptr<OperationContext> ctxt) = 0;
};

class ITransactionHandler : public virtual IEconomyModelValidator<ITransaction> {
 public:
  /// True when the cost was spent and the reward granted. Fails with CostException when the player cannot pay, and with
  /// RewardException when the reward is refused.
  virtual Engine::Task<bool> Handle(std::shared_ptr<ITransaction> transaction,
                                    std::shared_ptr<OperationContext> ctxt) = 0;
};

/// Shows a reward; it grants nothing.
class IRewardFeedbackDisplayer : public virtual IEconomyModelValidator<IReward> {
 public:
  /// The feedback starts at `source`. The tag names the views that are meant; without one it is the HUD.
  virtual Engine::Task<> DisplayFeedback(std::shared_ptr<IReward> reward, Engine::Ref<Engine::Transform> source,
                                         std::string tag = "") = 0;
};

}  // namespace Veltrane
