#pragma once

#include "framework/tutorial/components/base_tutorial_component.h"

namespace Veltrane {

class IAlertView;

/// Completes when its alert is answered.
class AlertTutorialComponent final : public BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<AlertTutorialComponent>& type);
  /// Throws std::logic_error when no alert view is bound.
  void Start() override;
  void Reset() override;

 private:
  std::string _alertTitle = "Alert title", _alertMessage = "Alert message";
  std::shared_ptr<IAlertView> _alert;
};

}  // namespace Veltrane
