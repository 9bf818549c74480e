/*
 * Shows an alert through a native bridge class and brings the pressed button back to the view.
 * Show puts the view into a slot of the current loop before it calls the bridge. The reply comes
 * as text to a static function, which finds the view through that slot and hands index and input
 * on to the stored callback.
 */
#include "framework/ui/alert/ios_alert_view.h"

#include "engine/device/device.h"
#include "engine/frame/loop.h"
#include "framework/util/phone/main_thread_listener.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

// The slot shares ownership, so a shown view lives until another takes its place, even if the
// caller lets go of it.
struct CurrentIosAlert : Engine::Object {
  std::shared_ptr<IosAlertView> View;
};

}  // namespace

IosAlertView::IosAlertView() {
  if (Engine::Device::Get().Platform != Engine::Platform::iPhone)
    throw std::logic_error("IosAlertView is only supported on Ios");
}

void IosAlertView::Show(ResultDelegate callback) {
  auto& current = Engine::Loop::Current().Part<CurrentIosAlert>().View;
  if (current) current->_callback = nullptr;
  current = Engine::Share(this);
  _callback = std::move(callback);
  const auto buttons = Buttons.empty() ? std::nullopt : std::optional(StringUtils::Join(Buttons, "|"));
  const auto listener = std::make_shared<MainThreadListener>(ListenerInterface);
  listener->On<std::string>("onResult", &ResultMessageNativeCallback);
  PhoneClass(BridgeClassName).Call("QVEnjinAlertViewShow", Message, Title, Signature, buttons, Input, listener);
}

void IosAlertView::ResultMessageNativeCallback(const std::string& message) {
  const auto view = Engine::Loop::Current().Part<CurrentIosAlert>().View;
  if (!view) return;
  const std::size_t blank = message.find(' ');
  // Splits at the first blank alone: "2 a b" gives index 2 and input "a b", "2" gives no input,
  // and an unreadable index counts as 0.
  view->OnClicked(Engine::ParseNumber<int>(message.substr(0, blank)).value_or(0),
                  blank == std::string::npos ? std::nullopt : std::optional(message.substr(blank + 1)));
}

void IosAlertView::OnClicked(int index, std::optional<std::string> input) {
  // Stored before the callback runs, so that InputText() is current inside it.
  _inputText = std::move(input);
  const ResultDelegate callback = _callback;  // it may replace itself
  callback(index);
}

void IosAlertView::Hide() {
  // A view without a callback, such as one replaced by a later Show, sends nothing and so can't
  // close the newer alert.
  if (std::exchange(_callback, nullptr)) PhoneClass(BridgeClassName).Call("QVEnjinAlertViewHide");
}

std::shared_ptr<IAlertView> IosAlertView::Clone() const {
  const auto clone = std::make_shared<IosAlertView>();
  AlertViewExtensions::Copy(*clone, *this);
  clone->_inputText = _inputText;
  return clone;
}

}  // namespace Veltrane
