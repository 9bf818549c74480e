/*
 * Shows short messages one after another from a queue. ShowMessage appends to _messages and starts
 * ShowQueuedMessages unless it is still running; that routine creates a view for each message and
 * waits MessageDelay before the next. Each view closes by its own animation, so with the default
 * delays of 2 and 1 seconds neighbours overlap on screen. _currentMessage and _currentMessageUi
 * stand for the latest message only.
 */
#include "framework/ui/messages/stacked_messages_service.h"

#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/container/container_extensions.h"
#include "framework/ui/messages/color_utils.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

void StackedMessageUi::Describe(Engine::TypeBuilder<StackedMessageUi>& type) {
  type.Base<Engine::Component>()
      .Field("label", &StackedMessageUi::_label)
      .Field("closeAnim", &StackedMessageUi::_closeAnim)
      .Operation("Destroy", &StackedMessageUi::Destroy);
}

void StackedMessageUi::Init(const StackedMessage& message) {
  // In the order of StackedMessageType, whose value is the index. A value beyond the table keeps
  // the template's colour.
  constexpr std::array kColors{ColorUtils::InfoMessageColor, ColorUtils::WarningMessageColor,
                               ColorUtils::ErrorMessageColor};
  _label->SetText(message.Message);
  if (const auto type = static_cast<std::size_t>(message.MessageType); type < kColors.size()) {
    _label->Color = kColors[type];
  }
  // All tweens get the same delay in place of their own, before the restart that plays them.
  for (Engine::DesignedTween& tween : _closeAnim->Tweens()) tween.Delay = message.DelayBeforeClosing;
  _closeAnim->Restart();
}

void StackedMessagesService::Describe(Engine::TypeBuilder<StackedMessagesService>& type) {
  type.Required(&StackedMessagesService::_coroutineRunner).Required(&StackedMessagesService::_uiCanvas);
}

void StackedMessagesService::ClearMessages() {
  // The routine is left running; it finds the queue empty after its wait and ends.
  if (_currentMessageUi) _currentMessageUi->Destroy();
  _messages.clear();
}

void StackedMessagesService::ShowMessage(const std::string& messageText) {
  ShowMessage(std::make_shared<StackedMessage>(StackedMessage{.Message = messageText}));
}

void StackedMessagesService::ShowWarningMessage(const std::string& messageText) {
  ShowMessage(std::make_shared<StackedMessage>(
      StackedMessage{.Message = messageText, .MessageType = StackedMessageType::Warning}));
}

void StackedMessagesService::ShowMessage(std::shared_ptr<const StackedMessage> stackedMessage) {
  if (!stackedMessage) throw std::invalid_argument("stackedMessage");
  // Compares the objects, not their texts, so the overloads that take a string never match: they
  // make a new message each time. Stopping the routine drops the rest of its wait, and the new one
  // starts without a current message, so this text is not taken for a repeat.
  if (_messages.empty() && stackedMessage == _currentMessage && _currentMessageUi) {
    _currentMessageUi->Destroy();
    _coroutineRunner->StopCoroutine(std::exchange(_messageQueueCoroutine, nullptr));
  }
  _messages.push_back(std::move(stackedMessage));
  // The running routine will reach the new message by itself; a second one would show messages out
  // of turn.
  if (_messageQueueCoroutine && !_messageQueueCoroutine.IsDone()) return;
  _messageQueueCoroutine = _coroutineRunner->StartCoroutine(ShowQueuedMessages());
}

Engine::Routine StackedMessagesService::ShowQueuedMessages() {
  // Repeats are dropped within one run only. With a MessageDelay of 1, the same text sent again
  // after 0.5 seconds is dropped, but after 1.5 seconds it is shown.
  _currentMessage = nullptr;
  while (!_messages.empty()) {
    const bool isRepeated = _currentMessage && _currentMessage->Message == _messages.front()->Message;
    _currentMessage = _messages.front();
    _messages.pop_front();
    // A dropped message costs no wait.
    if (isRepeated) continue;
    _currentMessageUi = &Engine::Instantiate(*StackedMessagePrefab, &_uiCanvas->Transform());
    _currentMessageUi->Init(*_currentMessage);
    // Waits after the last message too, which keeps the distance to one that arrives meanwhile.
    co_yield Engine::Routine::Seconds{MessageDelay};
  }
}

void StackedMessagesInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("stackedMessagePrefab", &SettingsData::StackedMessagePrefab)
      .Field("messageDelay", &SettingsData::MessageDelay);
}

void StackedMessagesInstaller::Describe(Engine::TypeBuilder<StackedMessagesInstaller>& type) {
  type.Base<Installer>().Field("settings", &StackedMessagesInstaller::Settings);
}

void StackedMessagesInstaller::InstallBindings(IBindingContainer& container) {
  // The settings are captured by copy, so the callback does not reach back to the installer.
  Bind<IStackedMessagesService>(container).ToSingle<StackedMessagesService>(
      [settings = Settings](IResolutionContainer&, StackedMessagesService& service) {
        service.StackedMessagePrefab = settings.StackedMessagePrefab;
        service.MessageDelay = settings.MessageDelay;
      });
}

}  // namespace Veltrane
