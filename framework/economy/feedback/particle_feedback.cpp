/*
 * Runs one-shot particle effects for gains and costs, from a spawned copy to its destruction. An
 * Init places the copy, gives the attractor its end position, sizes the first burst by the amount
 * and then calls Begin, which raises the burst event and starts the timer that destroys the object
 * and reports completion. Begin has to come last, because handlers of the burst event should find
 * position, target and burst already set.
 */
#include "framework/economy/feedback/particle_feedback.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/ui/canvas/canvas.h"

namespace Veltrane {

void ParticleFeedback::Describe(Engine::TypeBuilder<ParticleFeedback>& type) {
  type.Base<Engine::Component>()
      .Field("particleSystem", &ParticleFeedback::_particleSystem)
      .Field("particleAttractor", &ParticleFeedback::_particleAttractor)
      .Field("cycleCount", &ParticleFeedback::_cycleCount)
      .Field("cycleInterval", &ParticleFeedback::_cycleInterval)
      .Field("onParticleBurst", &ParticleFeedback::_onParticleBurst);
}

ParticleFeedback& ParticleFeedback::SpawnOver(const Engine::Component& view) const {
  const Engine::Canvas* canvas = Engine::Canvas::Of(view.Host());
  // A view outside any canvas gets a copy without a parent.
  return Engine::Instantiate(*this, canvas ? &canvas->Root().Transform() : nullptr);
}

void ParticleFeedback::SetupParticles(std::int64_t amount) {
  if (!_particleSystem || _particleSystem->Bursts.empty() || _amountToParticleCountMap.Keys().empty()) return;
  const float count = _amountToParticleCountMap.Evaluate(static_cast<float>(amount));
  const int maxCycles = std::max(_cycleCount, 1);
  Engine::ParticleBurst& burst = _particleSystem->Bursts.front();
  burst.Count = std::max(count / static_cast<float>(maxCycles), 1.0f);
  burst.Cycles = static_cast<int>(std::clamp<long>(std::lrint(count), 1, maxCycles));  // 0 would mean "to the end"
  burst.Interval = _cycleInterval;
}

void ParticleFeedback::Begin(float lifetime, Engine::Action onComplete) {
  _onParticleBurst.Raise();
  StartCoroutine(DestroyAfter(lifetime, std::move(onComplete)));
}

Engine::Routine ParticleFeedback::DestroyAfter(float seconds, Engine::Action onComplete) {
  co_yield Engine::Routine::Seconds{seconds};
  Engine::Destroy(&Host());  // at the end of the frame, even if the callback throws
  onComplete();
}

void RewardFeedback::Describe(Engine::TypeBuilder<RewardFeedback>& type) {
  // The curve is a member of the base, but each subclass describes it under a field name of its
  // own.
  type.Base<ParticleFeedback>()
      .Field("rewardToParticleCountMap", &RewardFeedback::_amountToParticleCountMap)
      .Field("customDestroyDelay", &RewardFeedback::_customDestroyDelay)
      .Operation("AnimateTargetCurrencyView", &RewardFeedback::AnimateTargetCurrencyView);
}

void RewardFeedback::Init(std::int64_t amount, Engine::Vec3 start, IRewardFeedbackTarget& target,
                          Engine::Action onComplete) {
  Transform().SetPosition(start);
  _targetCurrencyView = &target;
  if (_particleAttractor) _particleAttractor->EndPositionProvider = target.ParticlesTarget();
  SetupParticles(amount);
  const float playing = _particleSystem ? _particleSystem->Duration + _particleSystem->StartDelay : 0;
  // The delay replaces the playing time rather than adding to it: a duration of 2 and a start
  // delay of 0.5 give 2.5 seconds, and a custom delay of 4 gives 4.
  Begin(_customDestroyDelay > 0 ? _customDestroyDelay : playing, std::move(onComplete));
}

void RewardFeedback::Init(std::int64_t amount, const Engine::Transform* start, IRewardFeedbackTarget& target,
                          Engine::Action onComplete) {
  Init(amount, (start ? *start : Transform()).Position(), target, std::move(onComplete));
}

void RewardFeedback::Init(std::int64_t amount, const IPositionProvider& start, IRewardFeedbackTarget& target,
                          Engine::Action onComplete) {
  // An invalid provider is not asked for a position; the effect then stays where it was spawned.
  Init(amount, start.IsValid() ? start.Position() : Transform().Position(), target, std::move(onComplete));
}

void RewardFeedback::AnimateTargetCurrencyView() {
  if (_targetCurrencyView) _targetCurrencyView->OnParticleReached();
}

void CostFeedback::Describe(Engine::TypeBuilder<CostFeedback>& type) {
  type.Base<ParticleFeedback>().Field("costToParticleCountMap", &CostFeedback::_amountToParticleCountMap);
}

void CostFeedback::Init(std::int64_t amount, std::shared_ptr<IPositionProvider> target, ICostFeedbackSource& source,
                        Engine::Action onComplete) {
  if (const auto start = source.ParticlesSource(); start && start->IsValid())
    Transform().SetPosition(start->Position());
  // Told before the burst begins and whether or not there is an attractor, so a counter that is
  // holding back a gain is released in either case.
  source.OnCostFeedbackStarted();
  // Without an attractor or curve keys the target is not used and the burst keeps the template's
  // size.
  if (_particleAttractor && !_amountToParticleCountMap.Keys().empty()) {
    _particleAttractor->EndPositionProvider = std::move(target);
    SetupParticles(amount);
  }
  Begin(_particleSystem ? _particleSystem->Duration : 0, std::move(onComplete));
}

}  // namespace Veltrane
