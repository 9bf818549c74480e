/*
 * Sets out what the game can tell the crash reporter and ask of it, with a stand-alone
 * implementation for running without the kit. That one discards user, keys and breadcrumbs, and
 * answers that the previous run did not crash.
 */
#pragma once

#include <exception>
#include <string>

#include "engine/object/object.h"
#include "framework/util/log/log.h"

namespace Veltrane {

/// The vendor's crash reports: what is told here is attached to the next one.
class IFirebaseCrashlytics {
 public:
  virtual ~IFirebaseCrashlytics() = default;
  virtual bool DidCrashInPreviousExecution() const = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void SetKey(const std::string& key, const std::string& value) = 0;
  /// A breadcrumb.
  virtual void Log(const std::string& message) = 0;
  virtual void LogException(std::exception_ptr exception) = 0;
};

class EmptyFirebaseCrashlytics final : public Engine::Object, public IFirebaseCrashlytics {
 public:
  bool DidCrashInPreviousExecution() const override { return false; }
  void SetUserId(const std::string&) override {}
  void SetKey(const std::string&, const std::string&) override {}
  void Log(const std::string&) override {}
  // Exceptions are the one thing not discarded: without a kit to take them, they still reach the
  // log.
  void LogException(std::exception_ptr exception) override { LogX(exception); }
};

}  // namespace Veltrane
