#pragma once

#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {
class IAppEvents;
class ITutorialManager;
class IUIScreenManager;
}  // namespace Veltrane

namespace Zelkin {

class GameDataProxy;

/// Answers the back key (Escape) and the back button of the top bar. The top screen decides what going back means when
/// it carries an IBackKeyHandler, and is closed otherwise. A press that is refused is dropped.
class BackButtonManager final : public Engine::Object, public Veltrane::IUpdateable {
 public:
  static void Describe(Engine::TypeBuilder<BackButtonManager>& type);

  Veltrane::IAppEvents* AppEvents() const { return _appEvents; }
  void SetAppEvents(Veltrane::IAppEvents* appEvents);

  void BackButtonPressed();
  /// Asks whether to leave the game.
  void CloseApp();

  /// Going back is refused while any lock is held.
  void AddLock(const std::string& locker);
  void RemoveLock(const std::string& locker) { std::erase(_locks, locker); }

  void Update() override;

 private:
  void OnGameLoaded() { _updateScheduler->Add(this, Veltrane::UpdateableTimeMode::GameTimeUnscaled); }
  void OnGameWillRestart() { _updateScheduler->Remove(this); }
  /// Logs the reason, unless that is a question waiting for its answer.
  bool IsRefused(const Veltrane::IUIScreenManager& screens) const;
  void QuitGame();

  Veltrane::ITutorialManager* _tutorialManager = nullptr;
  Veltrane::IUpdateScheduler* _updateScheduler = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;
  Veltrane::IAppEvents* _appEvents = nullptr;
  std::vector<std::string> _locks;
};

}  // namespace Zelkin
