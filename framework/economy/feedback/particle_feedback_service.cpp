/*
 * Matches rewards with the views that can receive them, through lists of handlers kept by tag in
 * order of registration. A CurrencyParticleFeedbackControl registers when its view is initialised
 * with the right currency; a request then goes to the last handler in the tag's list, which
 * unregisters itself and spawns a reward effect aimed at its own target. Each registration
 * therefore serves one matching reward.
 */
#include "framework/economy/feedback/particle_feedback_service.h"

#include <algorithm>

namespace Veltrane {

// Every access to a list goes through here, so entries whose handler has been destroyed are
// dropped before anyone reads them. A tag that was not seen before gets an empty list.
ParticleFeedbackService::Handlers& ParticleFeedbackService::LivingHandlers(const ParticleFeedbackTag& tag) {
  Handlers& handlers = _handlers[tag];
  std::erase(handlers, nullptr);
  return handlers;
}

void ParticleFeedbackService::Register(IParticleFeedbackHandler& handler, const ParticleFeedbackTag& tag) {
  LivingHandlers(tag).emplace_back(&handler);
}

void ParticleFeedbackService::Unregister(IParticleFeedbackHandler& handler, const ParticleFeedbackTag& tag) {
  Handlers& handlers = LivingHandlers(tag);
  if (const auto found = std::find(handlers.begin(), handlers.end(), &handler); found != handlers.end()) {
    handlers.erase(found);
  }
}

IParticleFeedbackHandler* ParticleFeedbackService::RequestFeedback(const IReward& reward,
                                                                   const ParticleFeedbackTag& tag,
                                                                   const IPositionProvider& startPositionProvider) {
  const Handlers& handlers = LivingHandlers(tag);
  // The pointer is taken before Handle runs, because Handle may unregister and so change this very
  // list; reading the last entry afterwards could return another handler.
  IParticleFeedbackHandler* newest = handlers.empty() ? nullptr : handlers.back().Get();
  if (newest) newest->Handle(reward, startPositionProvider);
  return newest;
}

void CurrencyParticleFeedbackControl::Describe(Engine::TypeBuilder<CurrencyParticleFeedbackControl>& type) {
  type.Base<Engine::Component>()
      .Optional(&CurrencyParticleFeedbackControl::_service)
      .Field("particleFeedbackTag", &CurrencyParticleFeedbackControl::_particleFeedbackTag)
      .Field("currency", &CurrencyParticleFeedbackControl::_currency)
      .Field("rewardFeedback", &CurrencyParticleFeedbackControl::_rewardFeedback)
      .Field("targetTransform", &CurrencyParticleFeedbackControl::_targetTransform)
      .Field("onParticleReached", &CurrencyParticleFeedbackControl::_onParticleReached);
}

void CurrencyParticleFeedbackControl::Init(const CurrencyReward& reward) {
  if (_service && reward.Value.Currency == _currency) _service->Register(*this, _particleFeedbackTag);
}

void CurrencyParticleFeedbackControl::Handle(const IReward& reward, const IPositionProvider& startPositionProvider) {
  const auto* own = dynamic_cast<const CurrencyReward*>(&reward);
  // A reward of another type or currency leaves the registration in place for a later request.
  if (!own || own->Value.Currency != _currency) return;
  // Unregistering before the spawn lets the next request reach the handler that registered
  // earlier.
  if (_service) _service->Unregister(*this, _particleFeedbackTag);
  if (_rewardFeedback) _rewardFeedback->Spawn(*this).Init(own->Value.Amount, startPositionProvider, *this);
}

std::shared_ptr<IPositionProvider> CurrencyParticleFeedbackControl::ParticlesTarget() {
  return std::make_shared<TransformPositionProvider>(_targetTransform.Get());
}

}  // namespace Veltrane
