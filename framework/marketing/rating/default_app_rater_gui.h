#pragma once

#include "engine/object/type.h"
#include "framework/marketing/rating/contracts.h"

namespace Veltrane {

class IAlertView;
class INativeUtils;

/// Asks with an alert, or leaves the question to the platform's review dialog.
class DefaultAppRaterGUI final : public Engine::Object, public IAppRaterGUI {
 public:
  static void Describe(Engine::TypeBuilder<DefaultAppRaterGUI>& type);
  explicit DefaultAppRaterGUI(bool nativeRateDialog) : _nativeRateDialog(nativeRateDialog) {}

  /// False while an earlier alert is still unanswered.
  bool Show(bool showLaterButton) override;
  void Rate() override;
  void SetAppRater(IAppRater* appRater) override { _appRater = appRater; }

  bool UseNativeRateDialog() const;

 private:
  void OnButtonPressed(int index);

  INativeUtils* _nativeUtils = nullptr;
  IAlertView* _alertView = nullptr;
  bool _nativeRateDialog;
  Engine::Ref<IAppRater> _appRater;
  Engine::Ref<IAlertView> _openAlert;
};

}  // namespace Veltrane
