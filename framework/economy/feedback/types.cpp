#include "engine/scene/class_list.h"
#include "framework/economy/feedback/floater.h"
#include "framework/economy/feedback/particle_feedback_service.h"

namespace Veltrane {

void RegisterEconomyFeedbackTypes() {
  Engine::ListClasses<ParticleAttractor, RewardFeedback, CostFeedback, CurrencyParticleFeedbackControl, Floater>();
}

}  // namespace Veltrane
