/*
 * Declares the Android alert, whose state is the current dialog, the waiting callback and the last
 * input.
 */
#pragma once

#include "engine/object/object.h"
#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

/// A dialog of Android. It is made on Android's UI thread; the callback runs on the game's.
class AndroidAlertView : public Engine::Object, public IAlertView {
 public:
  // This name and the next are passed to the phone bridge as text, so they must match the Java
  // names exactly.
  static constexpr const char* AndroidBridge = "com.veltrane.morvex.alert.AlertViewBridge";
  static constexpr const char* ListenerInterface = "com.veltrane.morvex.alert.AlertViewListener";

  std::optional<std::string> InputText() const override { return _inputText; }
  void SetInputText(std::optional<std::string> text) { _inputText = std::move(text); }
  void Show(ResultDelegate callback) override;
  std::shared_ptr<IAlertView> Clone() const override;
  void Dispose() override { Hide(); }
  void Hide();

 private:
  class Dialog;
  class DialogClickListener;
  void OnClick(const std::shared_ptr<Dialog>& from, int which, std::optional<std::string> input);

  // Null while nothing shows. Each Show makes a new one, which also tells its clicks from those of
  // earlier showings.
  std::shared_ptr<Dialog> _dialog;
  // Outlives Hide, so it can still be read after the dialog has closed.
  std::optional<std::string> _inputText;
  ResultDelegate _callback;
};

}  // namespace Veltrane
