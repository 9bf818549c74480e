/*
 * Declares the two sides of the crash kit: reporting, through the decorator, and the query about
 * the previous run, through a class for each platform. They are separate interfaces because the
 * query can be answered before the kit has started, while the platform classes are also engine
 * objects and the decorators are plain ones.
 */
#pragma once

#include <exception>
#include <string>

#include "engine/object/object.h"

namespace Veltrane {

/// The calls into the crash kit. Any thread may make them.
class IFirebaseCrashlyticsDecorator {
 public:
  virtual ~IFirebaseCrashlyticsDecorator() = default;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void SetKey(const std::string& key, const std::string& value) = 0;
  virtual void Log(const std::string& message) = 0;
  virtual void LogException(std::exception_ptr exception) = 0;
};

// Keeps no state: each call looks up the kit class again by name.
class FirebaseCrashlyticsDecorator final : public IFirebaseCrashlyticsDecorator {
 public:
  static constexpr const char* KitClassName = "Firebase.Crashlytics";

  void SetUserId(const std::string& id) override;
  void SetKey(const std::string& key, const std::string& value) override;
  void Log(const std::string& message) override;
  void LogException(std::exception_ptr exception) override;
};

// Drops everything, exceptions included, unlike EmptyFirebaseCrashlytics, which logs them.
class EmptyFirebaseCrashlyticsDecorator final : public IFirebaseCrashlyticsDecorator {
 public:
  void SetUserId(const std::string&) override {}
  void SetKey(const std::string&, const std::string&) override {}
  void Log(const std::string&) override {}
  void LogException(std::exception_ptr) override {}
};

/// The kit's verdict on the previous run, which it gives before it has started. A failure is logged and reads as no.
class IPlatformFirebaseCrashlytics {
 public:
  virtual ~IPlatformFirebaseCrashlytics() = default;
  virtual bool DidCrashInPreviousExecution() const = 0;
};

class AndroidFirebaseCrashlytics final : public Engine::Object, public IPlatformFirebaseCrashlytics {
 public:
  // Names the SDK's own Java class, not the one the decorator calls, and must match it exactly.
  static constexpr const char* KitClassName = "com.google.firebase.crashlytics.FirebaseCrashlytics";
  bool DidCrashInPreviousExecution() const override;
};

class IosFirebaseCrashlytics final : public Engine::Object, public IPlatformFirebaseCrashlytics {
 public:
  // The bridge class on the iOS side, whose method answers directly, with no instance to fetch
  // first as on Android.
  static constexpr const char* BridgeClassName = "ios.CrashlyticsBridge";
  bool DidCrashInPreviousExecution() const override;
};

}  // namespace Veltrane
