#pragma once

#include <cstdint>

#include "framework/economy/feedback/particle_attractor.h"

namespace Veltrane {

/// A view that reward particles fly to.
class IRewardFeedbackTarget {
 public:
  virtual ~IRewardFeedbackTarget() = default;
  virtual std::shared_ptr<IPositionProvider> ParticlesTarget() = 0;
  virtual void OnParticleReached() = 0;
};

/// A view that cost particles start from.
class ICostFeedbackSource {
 public:
  virtual ~ICostFeedbackSource() = default;
  virtual std::shared_ptr<IPositionProvider> ParticlesSource() = 0;
  virtual void OnCostFeedbackStarted() = 0;
};

/// A burst of particles whose size follows an amount. Spawn a template, call Init once and forget it: it reports its end
/// and destroys itself.
class ParticleFeedback : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ParticleFeedback>& type);

 protected:
  /// A copy of this template on the outermost canvas of a view; the template's own canvas sorts it above the screens.
  ParticleFeedback& SpawnOver(const Engine::Component& view) const;
  /// About as many particles as the curve says for the amount, spread over at most `_cycleCount` cycles.
  void SetupParticles(std::int64_t amount);
  void Begin(float lifetime, Engine::Action onComplete);

  Engine::Ref<Engine::ParticleSystem> _particleSystem;
  Engine::Ref<ParticleAttractor> _particleAttractor;
  Engine::Curve _amountToParticleCountMap;

 private:
  Engine::Routine DestroyAfter(float seconds, Engine::Action onComplete);

  int _cycleCount = 10;
  float _cycleInterval = 0.1f;
  Engine::DesignerEvent<> _onParticleBurst;
};

/// Flies from where a reward came from to its counter.
class RewardFeedback final : public ParticleFeedback {
 public:
  static void Describe(Engine::TypeBuilder<RewardFeedback>& type);
  RewardFeedback& Spawn(const Engine::Component& view) const { return static_cast<RewardFeedback&>(SpawnOver(view)); }

  void Init(std::int64_t amount, Engine::Vec3 start, IRewardFeedbackTarget& target, Engine::Action onComplete = {});
  /// Without a start it begins where it is.
  void Init(std::int64_t amount, const Engine::Transform* start, IRewardFeedbackTarget& target,
            Engine::Action onComplete = {});
  void Init(std::int64_t amount, const IPositionProvider& start, IRewardFeedbackTarget& target,
            Engine::Action onComplete = {});

  /// For the template's events: tells the target that a particle has arrived.
  void AnimateTargetCurrencyView();

 private:
  float _customDestroyDelay = -1;  // counts when above 0
  Engine::Ref<IRewardFeedbackTarget> _targetCurrencyView;
};

/// Flies from a counter to what was paid for.
class CostFeedback final : public ParticleFeedback {
 public:
  static void Describe(Engine::TypeBuilder<CostFeedback>& type);
  CostFeedback& Spawn(const Engine::Component& view) const { return static_cast<CostFeedback&>(SpawnOver(view)); }

  void Init(std::int64_t amount, std::shared_ptr<IPositionProvider> target, ICostFeedbackSource& source,
            Engine::Action onComplete = {});
};

}  // namespace Veltrane
