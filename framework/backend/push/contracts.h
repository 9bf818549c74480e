#pragma once

#include <string>

#include "framework/backend/protocol/messages.h"

namespace Veltrane {

class IPellorNotificationListener {
 public:
  virtual ~IPellorNotificationListener() = default;
  virtual void OnPellorNotification(const Pellor::Notification& notification) = 0;
};

/// Notifications that the backend pushes. Topics say which arrive; the type of the payload says who hears of one:
///
///   _push->RegisterToNotification(NewFriendNotification::descriptor(), this);
///   _push->Subscribe("friends");
class IPellorNotificationService {
 public:
  using MessageDescriptor = google::protobuf::Descriptor;

  virtual ~IPellorNotificationService() = default;
  /// Replaces a running subscription of the topic. One that fails is tried again, unless the session is offline.
  virtual void Subscribe(const std::string& topic) = 0;
  /// Also ends the retries. True when a stream was open.
  virtual bool UnSubscribe(const std::string& topic) = 0;
  /// A listener that is registered twice hears twice.
  virtual void RegisterToNotification(const MessageDescriptor* message, IPellorNotificationListener* listener) = 0;
  virtual void UnregisterFromNotification(const MessageDescriptor* message, IPellorNotificationListener* listener) = 0;
};

}  // namespace Veltrane
