/*
 * Shows a coloured banner with a localised message. Animate fills in the text, fits the background
 * to it, then runs one tween sequence that scales the container up, holds it, fades it and
 * switches the host object off. The sequence stays in _animation so that the next message can cut
 * off one that is still running.
 */
#include "game/board/feedback/message_system_controller.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Zelkin {

void MessageSystemController::Describe(Engine::TypeBuilder<MessageSystemController>& type) {
  type.Base<Component>()
      .Field("messageBackground", &MessageSystemController::_messageBackground)
      .Field("messageContainer", &MessageSystemController::_messageContainer)
      .Field("messageLabel", &MessageSystemController::_messageLabel);
}

Engine::Tween MessageSystemController::Animate(const std::string& msgKey, const std::vector<std::string>& parameters,
                                               Engine::Color backgroundColor, float appearTime) {
  constexpr float kPopTime = 0.5f, kFadeTime = 0.2f;
  Host().SetActive(true);
  Veltrane::LocalizeTextKey text(msgKey);
  for (const std::string& parameter : parameters) text.AddParam(parameter, parameter);  // a number stands for itself
  _messageLabel->SetLocalizedTextKey(std::move(text));
  // Must follow the new text, because the width is measured from what the label holds now.
  UpdateTextSize();
  _messageBackground->Color = backgroundColor;
  // An earlier run leaves the container at alpha 0 and full scale, so both are put back to their
  // starting values.
  _messageContainer->Alpha = 1;
  _messageContainer->Transform().SetLocalScale({0, 0, 0});

  // The old sequence ends by deactivating the host; left running, it would hide the new banner
  // midway.
  _animation.Kill();
  // With an appearTime of 2 the whole run takes 0.5 + 2 + 0.2 = 2.7 seconds.
  return _animation =
             Engine::Sequence()
                 .Append(Engine::ScaleTo(_messageContainer->Transform(), 1, kPopTime).SetEase(Engine::Ease::OutBack))
                 .Wait(appearTime)
                 .Append(Engine::FadeTo(*_messageContainer, 0, kFadeTime))
                 .Call(Engine::Tied(this, [this] { Host().SetActive(false); }));
}

void MessageSystemController::UpdateTextSize() {
  // The padding is the total for both sides: a text 300 wide gets a background of 400.
  constexpr float kPadding = 100;
  _messageBackground->RectTransform().SetSize(Engine::Axis::Horizontal,
                                              _messageLabel->Label().PreferredWidth() + kPadding);
}

}  // namespace Zelkin
