/*
 * Ties a social service to push notifications. Init hooks two app events: the end of a load
 * registers this object for each payload type the subclass names, and a restart takes the same
 * registrations back.
 */
#include "framework/social/service/social_push_service.h"

#include <google/protobuf/any.pb.h>

#include "framework/core/appevents/app_events.h"
#include "framework/data/attr/forms/any_extensions.h"

namespace Veltrane {

void SocialPushService::Describe(Engine::TypeBuilder<SocialPushService>& type) {
  type.Base<SocialService>()
      .Required(&SocialPushService::_notificationService)
      .Required(&SocialPushService::_appEvents)
      .Initializer(&SocialPushService::Init);
}

void SocialPushService::Init() {
  _appEvents->GameWasLoaded().Add(0, Engine::Method<&SocialPushService::OnGameWasLoaded>(this));
  _appEvents->GameWillRestart().Add(0, Engine::Method<&SocialPushService::OnGameWillRestart>(this));
}

void SocialPushService::OnGameWasLoaded() {
  for (const auto* type : PayloadTypes()) _notificationService->RegisterToNotification(type, this);
}

// Virtual, and bound through a member pointer, so an override runs in its place. It must call this
// one, or the registrations stay.
void SocialPushService::OnGameWillRestart() {
  // The types are asked for again, so PayloadTypes must give the same ones as at the load.
  for (const auto* type : PayloadTypes()) _notificationService->UnregisterFromNotification(type, this);
}

bool SocialPushService::Unpack(const google::protobuf::Any& payload, google::protobuf::Message& message) {
  if (AnyExtensions::GetTypeName(payload.type_url()) != message.GetTypeName()) return false;
  if (!payload.UnpackTo(&message)) throw std::invalid_argument("The push cannot be read: " + message.GetTypeName());
  return true;
}

}  // namespace Veltrane
