#include "framework/platform/hardware/android/android_native_utils.h"

#include "engine/device/device.h"
#include "engine/object/text.h"
#include "framework/core/native/android_context.h"

namespace Veltrane {

extern "C" [[noreturn]] void QVEnjinUtilsForceCrash() {
  __builtin_trap();
}

namespace {
/// Does nothing off Android.
template <class Result = void, class... Arguments>
Result CallShareUtils(std::string_view method, const Arguments&... arguments) {
  if (Engine::Device::Get().Platform != Engine::Platform::Android) return Result();
  return PhoneClass(AndroidNativeUtils::ShareUtilsFullClassName).Call<Result>(method, arguments...);
}
}  // namespace

void AndroidNativeUtils::Describe(Engine::TypeBuilder<AndroidNativeUtils>& type) {
  type.Required(&AndroidNativeUtils::_appInfo);
}

PhoneObject AndroidNativeUtils::GetLaunchIntentForPackage(const std::string& name) {
  return AndroidContext::PackageManager().Call<PhoneObject>("getLaunchIntentForPackage", name);
}

bool AndroidNativeUtils::IsInstalled(const std::string& appId) {
  try {
    return static_cast<bool>(GetLaunchIntentForPackage(appId));
  } catch (const std::exception&) {
    return false;
  }
}

void AndroidNativeUtils::OpenApp(const std::string& appId) {
  try {
    if (const auto intent = GetLaunchIntentForPackage(appId))
      AndroidContext::CurrentActivity().Call("startActivity", intent);
  } catch (const std::exception&) {  // as for an app that is not installed
  }
}

void AndroidNativeUtils::OpenStore(const std::string& appId) {
  Engine::Device::Get().OpenUrl("market://details?id=" + Engine::EscapeUrl(appId), {"market"});
}

void AndroidNativeUtils::DisplayReviewDialog() {
  throw std::logic_error("The review dialog is not implemented on Android");
}

void AndroidNativeUtils::ForceCrash() {
  QVEnjinUtilsForceCrash();
}

void AndroidNativeUtils::Share(const std::string& body, const std::string& imageUrl, const ShareOptions& options) {
  CallShareUtils("share", options.ChooserCaption, body, imageUrl);
}

void AndroidNativeUtils::ShareByMail(const std::string& subject, const std::string& body, const std::string& imageUrl,
                                     const ShareOptions& options) {
  CallShareUtils("shareByMail", options.ChooserCaption, subject, body, imageUrl);
}

void AndroidNativeUtils::ShareBySMS(const std::string& subject, const std::string& body, const std::string& imageUrl,
                                    const ShareOptions&) {
  CallShareUtils("shareBySMS", subject, body, imageUrl);
}

bool AndroidNativeUtils::ShareByWhatsapp(const std::string& subject) {
  return CallShareUtils<bool>("shareByWhatsapp", subject);
}

bool AndroidNativeUtils::ShareLinkByFBMessenger(const std::string& link) {
  return CallShareUtils<bool>("sendFacebookMessengerWithLink", link);
}

}  // namespace Veltrane
