#include "framework/social/service/social_push_service.h"

#include "framework/core/appevents/app_events.h"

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

void SocialPushService::OnGameWillRestart() {
  for (const auto* type : PayloadTypes()) _notificationService->UnregisterFromNotification(type, this);
}

}  // namespace Veltrane
