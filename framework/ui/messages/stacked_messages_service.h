#pragma once

#include <deque>

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"

namespace Engine {
class Label;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

class ICoroutineRunner;
class UIScreenManagerCanvas;

enum class StackedMessageType { Info, Warning, Error };

struct StackedMessage {
  std::string Message;
  float DelayBeforeClosing = 2;
  StackedMessageType MessageType = StackedMessageType::Info;
};

/// Short texts above all screens that go by themselves. The same text twice in a row is shown once.
class IStackedMessagesService {
 public:
  virtual ~IStackedMessagesService() = default;
  /// Removes the latest message and those that wait.
  virtual void ClearMessages() = 0;
  virtual void ShowMessage(const std::string& messageText) = 0;
  virtual void ShowWarningMessage(const std::string& messageText) = 0;
  /// The very message that is on screen is shown anew at once.
  virtual void ShowMessage(std::shared_ptr<const StackedMessage> stackedMessage) = 0;
};

/// On the message template, which binds the end of its closing animation to Destroy.
class StackedMessageUi final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<StackedMessageUi>& type);
  void Init(const StackedMessage& message);
  void Destroy() { Engine::Destroy(&Host()); }

 private:
  Engine::Ref<Engine::Label> _label;
  Engine::Ref<Engine::TweenAnimation> _closeAnim;
};

class StackedMessagesService final : public Engine::Object, public IStackedMessagesService {
 public:
  static void Describe(Engine::TypeBuilder<StackedMessagesService>& type);

  Engine::Ref<StackedMessageUi> StackedMessagePrefab;
  float MessageDelay = 1;  // seconds between two messages

  void ClearMessages() override;
  void ShowMessage(const std::string& messageText) override;
  void ShowWarningMessage(const std::string& messageText) override;
  void ShowMessage(std::shared_ptr<const StackedMessage> stackedMessage) override;

 private:
  Engine::Routine ShowQueuedMessages();

  ICoroutineRunner* _coroutineRunner = nullptr;
  UIScreenManagerCanvas* _uiCanvas = nullptr;
  std::deque<std::shared_ptr<const StackedMessage>> _messages;
  std::shared_ptr<const StackedMessage> _currentMessage;
  Engine::Ref<StackedMessageUi> _currentMessageUi;
  Engine::Routine _messageQueueCoroutine;
};

class StackedMessagesInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    Engine::Ref<StackedMessageUi> StackedMessagePrefab;
    float MessageDelay = 1;
  };

  static void Describe(Engine::TypeBuilder<StackedMessagesInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
