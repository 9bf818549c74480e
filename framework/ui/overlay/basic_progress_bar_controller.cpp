#include "framework/ui/overlay/basic_progress_bar_controller.h"

namespace Veltrane {

void BasicProgressBarController::Describe(Engine::TypeBuilder<BasicProgressBarController>& type) {
  type.Base<Engine::Component>()
      .Field("useText", &BasicProgressBarController::UseText)
      .Field("slider", &BasicProgressBarController::_slider)
      .Field("message", &BasicProgressBarController::_message);
}

std::optional<std::string> BasicProgressBarController::Message() const {
  return UseText && _message ? std::optional(_message->Text()) : std::nullopt;
}

void BasicProgressBarController::SetMessage(std::string message) {
  if (UseText && _message) _message->SetText(std::move(message));
}

void BasicProgressBarController::SetPercent(float percent) {
  if (_slider) _slider->SetValue(percent);
}

}  // namespace Veltrane
