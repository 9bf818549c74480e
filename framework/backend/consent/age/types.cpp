/*
 * Lists the age popup's view controller among the engine's classes when called.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/consent/age/user_agreement_view_controller.h"

namespace Veltrane {

void RegisterBackendConsentAgeTypes() {
  Engine::ListClasses<UserAgreementViewController>();
}

}  // namespace Veltrane
