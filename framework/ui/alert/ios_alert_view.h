#pragma once

#include "engine/object/object.h"
#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

/// An alert of iOS. Only the view that was shown last hears of a press.
class IosAlertView : public Engine::Object, public IAlertView {
 public:
  static constexpr const char* BridgeClassName = "ios.AlertViewBridge";
  static constexpr const char* ListenerInterface = "ios.AlertViewResult";
  /// Throws on any other platform.
  IosAlertView();

  std::optional<std::string> InputText() const override { return _inputText; }
  void SetInputText(std::optional<std::string> text) { _inputText = std::move(text); }
  void Show(ResultDelegate callback) override;
  std::shared_ptr<IAlertView> Clone() const override;
  void Dispose() override { Hide(); }
  void Hide();

  /// The index, then a blank and the input if there is any: "1 hello".
  static void ResultMessageNativeCallback(const std::string& message);

 private:
  void OnClicked(int index, std::optional<std::string> input);

  ResultDelegate _callback;
  std::optional<std::string> _inputText;
};

}  // namespace Veltrane
