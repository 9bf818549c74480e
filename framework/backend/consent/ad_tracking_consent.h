#pragma once

#include <string>

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/core/container/unique_list.h"

namespace Veltrane {

/// The platform's authorization to track the player for ads.
enum class StatusType { NotApplicable = -1, NotDetermined = 0, Restricted = 1, Denied = 2, Authorized = 3 };
void Describe(Engine::EnumBuilder<StatusType>& values);
/// As the backend wants it: "notapplicable".
std::string ToWireForm(StatusType status);

class IAdTrackingConsent {
 public:
  virtual ~IAdTrackingConsent() = default;
  virtual StatusType Status() const = 0;
  /// Asks the player; the task ends with the answer.
  virtual Engine::Task<> Request(Engine::CancellationToken token = {}) = 0;
};

class IAdTrackingConsentListener {
 public:
  virtual ~IAdTrackingConsentListener() = default;
  virtual void OnAdTrackingUpdated(StatusType status) = 0;
};

class BaseAdTrackingConsent : public Engine::Object, public IAdTrackingConsent {
 public:
  void AddListener(IAdTrackingConsentListener* listener) { _listeners.Add(listener); }

 protected:
  void NotifyListeners(StatusType status) { _listeners.Call(&IAdTrackingConsentListener::OnAdTrackingUpdated, status); }

 private:
  UniqueList<IAdTrackingConsentListener> _listeners;
};

/// For platforms without such a prompt.
class EmptyAdTrackingConsent final : public BaseAdTrackingConsent {
 public:
  StatusType Status() const override { return StatusType::NotApplicable; }
  Engine::Task<> Request(Engine::CancellationToken token = {}) override;
};

}  // namespace Veltrane
