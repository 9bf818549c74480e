#include "engine/scene/class_list.h"
#include "framework/economy/feedback/particle_feedback.h"

namespace Veltrane {

void RegisterEconomyFeedbackTypes() {
  Engine::ListClasses<ParticleAttractor, RewardFeedback, CostFeedback>();
}

}  // namespace Veltrane
