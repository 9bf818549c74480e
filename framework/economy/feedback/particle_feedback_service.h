#pragma once

#include <map>

#include "framework/economy/feedback/particle_feedback.h"
#include "framework/economy/models/reward.h"

namespace Veltrane {

struct ParticleFeedbackTag {
  static void Describe(Engine::TypeBuilder<ParticleFeedbackTag>& type) {
    type.Field("id", &ParticleFeedbackTag::Id).Short("id");
  }
  std::string Id;
  auto operator<=>(const ParticleFeedbackTag&) const = default;
};

/// Its class derives from Engine::Object.
class IParticleFeedbackHandler {
 public:
  virtual ~IParticleFeedbackHandler() = default;
  virtual void Handle(const IReward& reward, const IPositionProvider& startPositionProvider) = 0;
};

/// Lets a reward fly to a view that is known only by a tag. A handler that is destroyed needs no removal.
class IParticleFeedbackService {
 public:
  virtual ~IParticleFeedbackService() = default;
  virtual void Register(IParticleFeedbackHandler& handler, const ParticleFeedbackTag& tag) = 0;
  virtual void Unregister(IParticleFeedbackHandler& handler, const ParticleFeedbackTag& tag) = 0;
  /// Hands the reward to the tag's newest handler and returns that; null when there is none.
  virtual IParticleFeedbackHandler* RequestFeedback(const IReward& reward, const ParticleFeedbackTag& tag,
                                                    const IPositionProvider& startPositionProvider) = 0;
};

class ParticleFeedbackService final : public Engine::Object, public IParticleFeedbackService {
 public:
  void Register(IParticleFeedbackHandler& handler, const ParticleFeedbackTag& tag) override;
  void Unregister(IParticleFeedbackHandler& handler, const ParticleFeedbackTag& tag) override;
  IParticleFeedbackHandler* RequestFeedback(const IReward& reward, const ParticleFeedbackTag& tag,
                                            const IPositionProvider& startPositionProvider) override;

 private:
  using Handlers = std::vector<Engine::Ref<IParticleFeedbackHandler>>;
  Handlers& LivingHandlers(const ParticleFeedbackTag& tag);

  std::map<ParticleFeedbackTag, Handlers> _handlers;
};

/// On a reward view: once the view shows its currency, it takes one feedback of its tag.
class CurrencyParticleFeedbackControl final : public Engine::Component,
                                              public IParticleFeedbackHandler,
                                              public IRewardFeedbackTarget {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyParticleFeedbackControl>& type);

  void Init(const CurrencyReward& reward);
  void Handle(const IReward& reward, const IPositionProvider& startPositionProvider) override;
  std::shared_ptr<IPositionProvider> ParticlesTarget() override;
  void OnParticleReached() override { _onParticleReached.Raise(); }

 private:
  Engine::Ref<IParticleFeedbackService> _service;
  ParticleFeedbackTag _particleFeedbackTag;
  CurrencyReference _currency;
  Engine::Ref<RewardFeedback> _rewardFeedback;
  Engine::Ref<Engine::Transform> _targetTransform;
  Engine::DesignerEvent<> _onParticleReached;
};

}  // namespace Veltrane
