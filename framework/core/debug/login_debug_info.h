#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/type.h"

namespace Veltrane {

class IAppEvents;
class LoginDebugInfoUI;

/// Facts about the connection, one line for each topic, shown to testers while the game loads.
class ILoginDebugInfo {
 public:
  using Lines = std::vector<std::optional<std::string>>;
  using Handler = Engine::Callback<void(const Lines&)>;

  virtual ~ILoginDebugInfo() = default;
  /// Shows the overlay until the game is loaded.
  virtual void CreateUI() = 0;
  /// The handler is also called immediately.
  virtual void AddDebugInfosChanged(Handler handler) = 0;
  virtual void RemoveDebugInfosChanged(const Handler& handler) = 0;
  /// Replaces the topic's line; null hides it.
  virtual void AddDebugInfo(const std::string& topic, std::optional<std::string> info) = 0;
};

class LoginDebugInfo final : public Engine::Object, public ILoginDebugInfo {
 public:
  static void Describe(Engine::TypeBuilder<LoginDebugInfo>& type);

  void Init(std::shared_ptr<LoginDebugInfoUI> uiTemplate) { _loginDebugInfoUiTemplate = std::move(uiTemplate); }
  void CreateUI() override;
  void DestroyUI();
  void AddDebugInfosChanged(Handler handler) override;
  void RemoveDebugInfosChanged(const Handler& handler) override { _debugInfosChanged -= handler; }
  void AddDebugInfo(const std::string& topic, std::optional<std::string> info) override;

 private:
  IAppEvents* _appEvents = nullptr;
  std::unordered_map<std::string, std::size_t> _debugTopics;  // the index of each topic's line
  Lines _debugInfos;
  std::shared_ptr<LoginDebugInfoUI> _loginDebugInfoUiTemplate;
  Engine::Ref<LoginDebugInfoUI> _loginDebugInfoUi;
  Engine::Event<const Lines&> _debugInfosChanged;
};

}  // namespace Veltrane
