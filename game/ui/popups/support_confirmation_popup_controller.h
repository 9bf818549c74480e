#pragma once

#include "engine/scene/component.h"

namespace Zelkin {

/// Offers to write to customer support; the template "screens/support_confirmation".
class SupportConfirmationPopupController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SupportConfirmationPopupController>& type);
  void OnSupport();
  void OnCancel() { HidePopup(); }
  void HidePopup();
};

}  // namespace Zelkin
