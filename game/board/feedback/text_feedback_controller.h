#pragma once

#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"

namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// Fades the CanvasGroup of its object in and out.
class TextFeedbackAnimator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TextFeedbackAnimator>& type) { type.Base<Component>(); }
  void PlayInAnim() { Play(0, 1); }
  void PlayOuAnim() { Play(1, 0); }

 private:
  void Play(float from, float to);
  Engine::Tween _fade;
};

/// A line of text for two seconds, or until it is hidden. An open-ended message returns after a short one.
class TextFeedbackController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TextFeedbackController>& type);
  static constexpr int kInvalidMessageId = -1;
  static constexpr float kDefaultDuration = 2;

  /// Forgets all messages.
  void Init();
  void HideInmediatly() { Host().SetActive(false); }

  // Both return the message's id
  int ShowForTime(const std::string& key);
  int ShowIndefinitely(const std::string& key);
  void Hide(int id);

 private:
  struct MessageInfo {
    int Id;
    std::string Message;
  };

  int Show(const std::string& key);
  Engine::Routine HideLater(int id);

  Engine::Ref<TextFeedbackAnimator> _animator;
  Engine::Ref<Veltrane::LocalizedTextMesh> _messageLabel;
  std::vector<MessageInfo> _infiniteMsgStack;  // newest last
  int _messageId = kInvalidMessageId;
};

}  // namespace Zelkin
