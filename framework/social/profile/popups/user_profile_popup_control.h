#pragma once

#include "framework/social/profile/popups/profile_popup_control.h"

namespace Engine {
class Label;
}

namespace Veltrane {

class UIScreen;

/// Shows the own profile and lets the player pick a portrait; nothing is stored before the confirmation.
class UserProfilePopupControl final : public ProfilePopupControl {
 public:
  static void Describe(Engine::TypeBuilder<UserProfilePopupControl>& type);

  const std::optional<std::string>& PortraitId() const { return _portraitId; }
  void SetPortraitId(std::optional<std::string> portraitId);
  Engine::Event<> PortraitIdChanged;

  void OnConfirm() { StoreAndClose(); }

 protected:
  void OnAwake() override;

 private:
  void Refresh();

  Engine::Ref<Engine::Label> _nameLabel;
  Engine::Ref<UIScreen> _enterPlayerNamePopup;  // opens by itself for a nameless profile
  Engine::Ref<Engine::Image> _currentPortrait;
  std::optional<std::string> _storedPortraitId;  // as of the last refresh
};

}  // namespace Veltrane
