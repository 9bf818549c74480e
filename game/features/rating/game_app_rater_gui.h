#pragma once

#include "engine/object/type.h"
#include "framework/marketing/rating/contracts.h"

namespace Veltrane {
class INativeUtils;
}

namespace Zelkin {

class GameDataProxy;

/// Asks for a rating with the game's own popup, while the global "AppRaterActive" is on, or with the platform's dialog.
class GameAppRaterGUI final : public Engine::Object, public Veltrane::IAppRaterGUI {
 public:
  static constexpr const char* PopupPath = "AppRaterGamePopup";
  static void Describe(Engine::TypeBuilder<GameAppRaterGUI>& type);

  explicit GameAppRaterGUI(bool nativeRateDialog) : _nativeRateDialog(nativeRateDialog) {}

  /// The popup always offers "later". False also while an earlier popup is still unanswered.
  bool Show(bool showLaterButton) override;
  void Rate() override;
  void SetAppRater(Veltrane::IAppRater* appRater) override { _appRater = appRater; }

  bool UseNativeRateDialog() const;

 private:
  Veltrane::INativeUtils* _nativeUtils = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;
  bool _nativeRateDialog;
  Engine::Ref<Veltrane::IAppRater> _appRater;
};

}  // namespace Zelkin
