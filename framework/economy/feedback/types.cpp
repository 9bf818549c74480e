/*
 * Adds the feedback components and the two currency view events to the engine's class list; of the
 * particle effects only the two final classes are listed.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/feedback/feedback_events.h"
#include "framework/economy/feedback/particle_attractor.h"
#include "framework/economy/feedback/particle_feedback.h"
#include "framework/economy/feedback/particle_feedback_service.h"

namespace Veltrane {

void RegisterEconomyFeedbackTypes() {
  Engine::ListClasses<ParticleAttractor, RewardFeedback, CostFeedback, CurrencyParticleFeedbackControl,
                      ViewCurrencyCostEvent, ViewCurrencyRewardEvent>();
}

}  // namespace Veltrane
