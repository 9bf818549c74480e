/*
 * Fulfils the push interface without opening a stream or keeping a topic or listener.
 */
#pragma once

#include "engine/object/object.h"
#include "framework/backend/push/contracts.h"

namespace Veltrane {

/// Nothing is ever pushed.
class EmptyPellorNotificationService final : public Engine::Object, public IPellorNotificationService {
 public:
  void Subscribe(const std::string&) override {}
  // No stream is ever open, so there is none to report as ended.
  bool UnSubscribe(const std::string&) override { return false; }
  // The listener is not stored, so it need not be unregistered before it dies.
  void RegisterToNotification(const MessageDescriptor*, IPellorNotificationListener*) override {}
  void UnregisterFromNotification(const MessageDescriptor*, IPellorNotificationListener*) override {}
  void FakeNotification(const Pellor::Notification&) {}
};

}  // namespace Veltrane
