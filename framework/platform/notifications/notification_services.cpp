/*
 * Passes each request on to a static bridge class on the Java side, looked up by name for every
 * call. Nothing is remembered here between calls. The method names and the order and types of the
 * arguments must match the bridge.
 */
#include "framework/platform/notifications/notification_services.h"

#include "framework/util/phone/phone.h"

namespace Veltrane {

void NotificationChannel::Describe(Engine::TypeBuilder<NotificationChannel>& type) {
  type.Field("identifier", &NotificationChannel::Identifier)
      .Field("name", &NotificationChannel::Name)
      .Field("description", &NotificationChannel::Description);
}

bool AndroidNotificationServices::Enabled() const {
  return PhoneClass(BridgeClassName).Call<bool>("areNotificationsEnabled");
}

AuthorizationStatusType AndroidNotificationServices::AuthorizationStatus() const {
  // A switched-off state is reported as NotDetermined, not as Denied.
  return Enabled() ? AuthorizationStatusType::Authorized : AuthorizationStatusType::NotDetermined;
}

void AndroidNotificationServices::Schedule(const Notification& notification) {
  // The id goes over as a signed number with the same bits: 4294967295 arrives as -1. The delay
  // already includes the random offset.
  PhoneClass(BridgeClassName)
      .Call("schedule", static_cast<std::int32_t>(notification.Id), notification.FireDelay(), notification.Title,
            notification.Message, notification.ChannelID);
}

void AndroidNotificationServices::ClearReceived() {
  PhoneClass(BridgeClassName).Call("clearReceived");
}

void AndroidNotificationServices::CancelPending() {
  PhoneClass(BridgeClassName).Call("cancelPending");
}

void AndroidNotificationServices::SetupChannels(const std::vector<NotificationChannel>& channels) {
  // Three parallel lists: entry i of each belongs to channel i, so they must grow together.
  std::vector<std::string> identifiers, names, descriptions;
  for (const NotificationChannel& channel : channels) {
    identifiers.push_back(channel.Identifier);
    names.push_back(channel.Name);
    descriptions.push_back(channel.Description);
  }
  PhoneClass(BridgeClassName).Call("setupChannels", identifiers, names, descriptions);
}

}  // namespace Veltrane
