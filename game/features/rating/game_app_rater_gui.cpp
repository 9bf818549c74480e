/*
 * Asks the player for a rating through the platform's review dialog or the game's own popup. Show
 * picks the way: the popup reports its answer when a button is tapped, while the native way
 * reports Accept at once. Rate then opens the review dialog or, where that is not in use, calls
 * OpenReview.
 */
#include "game/features/rating/game_app_rater_gui.h"

#include "framework/platform/hardware/native_utils.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/rating/game_app_rater_popup_controller.h"
#include "game/model/config/game_data_proxy.h"

namespace Zelkin {

void GameAppRaterGUI::Describe(Engine::TypeBuilder<GameAppRaterGUI>& type) {
  type.Optional(&GameAppRaterGUI::_nativeUtils).Required(&GameAppRaterGUI::_gameDataProxy);
}

bool GameAppRaterGUI::Show(bool) {
  if (UseNativeRateDialog()) {
    // The platform's dialog does the asking itself, so no question comes before it. SetAppRater
    // must have been called by now.
    _appRater->OnRequestResult(Veltrane::RateRequestResult::Accept);
    return true;
  }
  const GameConfig* config = _gameDataProxy->Config();
  if (!config || !GlobalsConfigParser::GetGlobalOrDefaultValue(config->Globals, "AppRaterActive", false)) return false;

  Veltrane::IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
  if (!screens || Veltrane::UIScreenManagerExtension::GetStackedComponent<GameAppRaterPopupController>(screens)) {
    return false;
  }
  const Veltrane::UIScreen* popup = Veltrane::UIScreen::Load(PopupPath);
  if (popup) screens->PushAndShow(popup);
  return popup != nullptr;
}

void GameAppRaterGUI::Rate() {
  if (UseNativeRateDialog()) {
    _nativeUtils->DisplayReviewDialog();
  } else if (_nativeUtils) {
    // The native utilities are optional; without them Rate does nothing.
    _nativeUtils->OpenReview();
  }
}

bool GameAppRaterGUI::UseNativeRateDialog() const {
  return _nativeRateDialog && _nativeUtils && _nativeUtils->SupportsReviewDialog();
}

}  // namespace Zelkin
