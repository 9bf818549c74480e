/*
 * Carries crash report data and exceptions over the phone bridge, and asks each platform whether
 * the previous run crashed. The reporting calls let bridge errors through to the caller, while the
 * two crash queries guard theirs and fall back to no.
 */
#include "framework/vendors/crashlytics/crashlytics_kit.h"

#include "engine/object/failure.h"
#include "framework/util/log/guarded.h"
#include "framework/util/phone/phone.h"
#include "framework/vendors/crashlytics/log_exception.h"

namespace Veltrane {

namespace {
// Rethrowing is how the type behind an exception_ptr is found, so the pointer must not be null.
// Only a LogException carries a stack trace; others give an empty one.
std::string StackTraceOf(std::exception_ptr exception) {
  try {
    std::rethrow_exception(exception);
  } catch (const LogException& line) {
    return line.StackTrace;
  } catch (...) {
    return "";
  }
}
}  // namespace

void FirebaseCrashlyticsDecorator::SetUserId(const std::string& id) {
  PhoneClass(KitClassName).Call("SetUserId", id);
}

void FirebaseCrashlyticsDecorator::SetKey(const std::string& key, const std::string& value) {
  PhoneClass(KitClassName).Call("SetCustomKey", key, value);
}

void FirebaseCrashlyticsDecorator::Log(const std::string& message) {
  PhoneClass(KitClassName).Call("Log", message);
}

void FirebaseCrashlyticsDecorator::LogException(std::exception_ptr exception) {
  const Engine::Failure failure(exception);
  PhoneClass(KitClassName).Call("LogException", failure.TypeName, failure.Message, StackTraceOf(exception));
}

bool AndroidFirebaseCrashlytics::DidCrashInPreviousExecution() const {
  // Set before the guarded call, so a failure inside it leaves the answer at no.
  bool didCrash = false;
  RunGuarded([&] {
    didCrash = PhoneClass(KitClassName).Call<PhoneObject>("getInstance").Call<bool>("didCrashOnPreviousExecution");
  });
  return didCrash;
}

bool IosFirebaseCrashlytics::DidCrashInPreviousExecution() const {
  bool didCrash = false;
  RunGuarded(
      [&] { didCrash = PhoneClass(BridgeClassName).Call<bool>("QVFirebaseCrashlytics_DidCrashInPreviousExecution"); });
  return didCrash;
}

}  // namespace Veltrane
