/*
 * Declares the listener between the HUD and the edit popup. The popup comes through the
 * constructor, while the dispatcher and the screen manager handler are required members that are
 * filled in afterwards.
 */
#pragma once

#include "framework/core/events/game_event.h"

namespace Veltrane {

class IUIScreenManagerHandler;
class UIScreen;

/// Opens the edit popup when the player taps their portrait.
class UserProfileHudEventsListener final : public Engine::Object, public IGameEventListener {
 public:
  static void Describe(Engine::TypeBuilder<UserProfileHudEventsListener>& type);

  explicit UserProfileHudEventsListener(Engine::Ref<UIScreen> editProfilePopup)
      : _editProfilePopup(std::move(editProfilePopup)) {}

  void OnEvent(GameEventData data) override;

 private:
  void Init();

  Engine::Ref<UIScreen> _editProfilePopup;
  // Must be set before Init, which dereferences it unchecked.
  IGameEventDispatcher* _gameEventDispatcher = nullptr;
  IUIScreenManagerHandler* _screenManagerHandler = nullptr;
};

}  // namespace Veltrane
