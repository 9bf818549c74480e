#pragma once

#include "framework/backend/push/contracts.h"
#include "framework/social/service/social_service.h"

namespace Veltrane {

class IAppEvents;

/// A social service that also hears pushes, from the end of each load to the next restart. It subscribes no topic.
class SocialPushService : public SocialService, public IPellorNotificationListener {
 public:
  static void Describe(Engine::TypeBuilder<SocialPushService>& type);

 protected:
  virtual std::vector<const google::protobuf::Descriptor*> PayloadTypes() const = 0;
  /// False for a payload of another type. Throws for one of this type that cannot be read.
  static bool Unpack(const google::protobuf::Any& payload, google::protobuf::Message& message);
  virtual void OnGameWillRestart();

 private:
  void Init();
  void OnGameWasLoaded();

  IPellorNotificationService* _notificationService = nullptr;
  IAppEvents* _appEvents = nullptr;
};

}  // namespace Veltrane
