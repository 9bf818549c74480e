/*
 * Splits the notification services into two interfaces: a narrow one for asking about permission,
 * and a wider one that also schedules, clears and sets up channels. One implementation does
 * nothing, the other forwards to Android. Callers can thus use either without checking the
 * platform, and ask Available() where the difference matters.
 */
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "framework/platform/notifications/notification.h"

namespace Veltrane {

/// A group of reminders that the user can switch off in the system's settings.
struct NotificationChannel {
  static void Describe(Engine::TypeBuilder<NotificationChannel>& type);
  std::string Identifier, Name, Description;
};

// Neither implementation below returns Denied, so code that waits for it would not react to them.
enum class AuthorizationStatusType { NotDetermined, Denied, Authorized };

/// Whether the game may show reminders.
class INotificationServices {
 public:
  virtual ~INotificationServices() = default;
  /// False where no reminder can ever arrive.
  virtual bool Available() const { return true; }
  virtual void RequestPermissions() = 0;
  virtual AuthorizationStatusType AuthorizationStatus() const = 0;
};

/// For the NotificationManager; features supply an INotificationProvider instead.
class INotificationServicesInternal : public virtual INotificationServices {
 public:
  // The delay counts from this call, so the notification should be handed over when the game
  // leaves, not earlier.
  virtual void Schedule(const Notification& notification) = 0;
  virtual void ClearReceived() = 0;
  virtual void CancelPending() = 0;
  virtual void SetupChannels(const std::vector<NotificationChannel>& channels) = 0;
};

// Accepts every call and drops it. It has to override Available(), whose default is true.
class EmptyNotificationServices final : public Engine::Object, public INotificationServicesInternal {
 public:
  bool Available() const override { return false; }
  void RequestPermissions() override {}
  AuthorizationStatusType AuthorizationStatus() const override { return AuthorizationStatusType::NotDetermined; }
  void Schedule(const Notification&) override {}
  void ClearReceived() override {}
  void CancelPending() override {}
  void SetupChannels(const std::vector<NotificationChannel>&) override {}
};

class AndroidNotificationServices final : public Engine::Object, public INotificationServicesInternal {
 public:
  // Looked up at run time, so renaming or moving the Java class needs the same change here.
  static constexpr const char* BridgeClassName = "com.veltrane.morvex.notifications.NotificationBridge";

  // Not part of the interfaces; AuthorizationStatus() is built on it.
  bool Enabled() const;
  void RequestPermissions() override {}  // Android asks nobody
  AuthorizationStatusType AuthorizationStatus() const override;
  void Schedule(const Notification& notification) override;
  void ClearReceived() override;
  void CancelPending() override;
  void SetupChannels(const std::vector<NotificationChannel>& channels) override;
};

}  // namespace Veltrane
