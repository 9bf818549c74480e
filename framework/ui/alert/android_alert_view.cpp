/*
 * Shows an alert as an Android dialog and brings the press back to the game thread. Show makes a
 * new Dialog and posts its creation to Android's main thread with a copy of the data, so later
 * changes to the view do not reach it. A click travels back together with its Dialog, and the view
 * accepts it only while that Dialog is still the current one.
 */
#include "framework/ui/alert/android_alert_view.h"

#include <mutex>

#include "framework/core/native/android_context.h"

namespace Veltrane {

/// One showing, shared by the two threads. It may be dismissed before Android has got round to showing it.
class AndroidAlertView::Dialog {
 public:
  void DoShow(const IAlertViewData& data, const std::shared_ptr<PhoneListener>& listener) {
    // Held through the bridge call, so that Dismiss cannot run between the check and the storing
    // of _object. Whichever of the two comes first, the dialog does not stay open after both.
    std::lock_guard guard(_lock);
    if (_isDismissed) return;
    const PhoneClass bridge(AndroidBridge);
    bridge.New();  // its static method needs one
    _object =
        bridge.Call<PhoneObject>("show", data.Title, data.Message, data.Signature, data.Buttons, data.Input, listener);
  }

  void Dismiss() {
    std::lock_guard guard(_lock);
    _isDismissed = true;
    if (const PhoneObject object = std::exchange(_object, {})) object.Call("dismiss");
  }

 private:
  std::mutex _lock;
  PhoneObject _object;
  bool _isDismissed = false;
};

class AndroidAlertView::DialogClickListener final : public PhoneListener {
 public:
  // Reads the view's _dialog, so Show must set that before it makes the listener. The shared
  // pointer to the view keeps it alive for as long as the listener exists.
  explicit DialogClickListener(AndroidAlertView& view)
      : PhoneListener(ListenerInterface), _view(Engine::Share(&view)), _dialog(view._dialog) {
    Answer("onClick", &DialogClickListener::OnClick);
  }

 private:
  void OnClick(const PhoneValue&, int which, const std::optional<std::string>& input) {
    AndroidContext::RunOnGameThread(
        [view = _view, dialog = _dialog, which, input] { view->OnClick(dialog, which, input); });
  }

  std::shared_ptr<AndroidAlertView> _view;
  std::shared_ptr<Dialog> _dialog;
};

void AndroidAlertView::Show(ResultDelegate callback) {
  Hide();
  _callback = std::move(callback);
  _dialog = std::make_shared<Dialog>();
  AndroidContext::RunOnMainThread(
      [dialog = _dialog, data = static_cast<const IAlertViewData&>(*this),
       listener = std::make_shared<DialogClickListener>(*this)] { dialog->DoShow(data, listener); });
}

void AndroidAlertView::OnClick(const std::shared_ptr<Dialog>& from, int which, std::optional<std::string> input) {
  if (from != _dialog) return;  // hidden since
  // Stored before the callback runs, so that the callback can read it through InputText.
  _inputText = std::move(input);
  // Taken out of the member first: the callback may call Show, which puts a new one there.
  std::exchange(_callback, nullptr)(which);
  if (from == _dialog) Hide();  // unless the callback showed it anew
}

void AndroidAlertView::Hide() {
  _callback = nullptr;
  // The member is emptied before Dismiss, so a click still on its way no longer matches and is
  // dropped.
  if (const auto dialog = std::exchange(_dialog, nullptr)) dialog->Dismiss();
}

// Takes over the typed text too, but neither the buttons, the callback nor an open dialog.
std::shared_ptr<IAlertView> AndroidAlertView::Clone() const {
  const auto clone = std::make_shared<AndroidAlertView>();
  AlertViewExtensions::Copy(*clone, *this);
  clone->_inputText = _inputText;
  return clone;
}

}  // namespace Veltrane
