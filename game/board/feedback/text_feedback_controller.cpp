/*
 * Shows one localised line at a time and fades it through a CanvasGroup. Show gives each message a
 * number; timed messages hide themselves through a coroutine, while open-ended ones wait on a
 * stack. Hide looks at that stack to choose between fading out and bringing back the newest text
 * left.
 */
#include "game/board/feedback/text_feedback_controller.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Zelkin {

void TextFeedbackAnimator::Play(float from, float to) {
  constexpr float kInOutAnimDuration = 0.3f;
  auto& group = Host().GetOrAddComponent<Engine::CanvasGroup>();
  group.Alpha = from;
  _fade.Kill();
  _fade = Engine::FadeTo(group, to, kInOutAnimDuration);
}

void TextFeedbackController::Describe(Engine::TypeBuilder<TextFeedbackController>& type) {
  type.Base<Component>()
      .Field("animator", &TextFeedbackController::_animator)
      .Field("messageLabel", &TextFeedbackController::_messageLabel);
}

void TextFeedbackController::Init() {
  _messageId = kInvalidMessageId;
  _infiniteMsgStack.clear();
  StopAllCoroutines();
  HideInmediatly();
}

int TextFeedbackController::Show(const std::string& key) {
  // A pending HideLater belongs to the message being replaced and would cut the new one short.
  StopAllCoroutines();
  Host().SetActive(true);
  _messageLabel->SetTextKey(key);
  _animator->PlayInAnim();
  // Counting starts from -1, so the first message after Init gets id 0.
  return ++_messageId;
}

int TextFeedbackController::ShowForTime(const std::string& key) {
  // Show runs before the coroutine starts; the other way round, its StopAllCoroutines would cancel
  // the new timer.
  StartCoroutine(HideLater(Show(key)));
  return _messageId;
}

int TextFeedbackController::ShowIndefinitely(const std::string& key) {
  _infiniteMsgStack.push_back({Show(key), key});
  return _messageId;
}

Engine::Routine TextFeedbackController::HideLater(int id) {
  co_yield Engine::Routine::Seconds{kDefaultDuration};
  Hide(id);
}

void TextFeedbackController::Hide(int id) {
  // Timed ids are not on the stack, so nothing is erased for them. If open-ended message 0 is
  // covered by timed message 1, the end of 1 finds 0 still stacked and puts its text back without
  // a new fade.
  std::erase_if(_infiniteMsgStack, [id](const MessageInfo& message) { return message.Id == id; });
  if (_infiniteMsgStack.empty()) return _animator->PlayOuAnim();
  _messageLabel->SetTextKey(_infiniteMsgStack.back().Message);
}

}  // namespace Zelkin
