#pragma once

#include "engine/object/type.h"

namespace Zelkin {

/// The player's switch for reminders.
struct NotificationModel {
  static void Describe(Engine::TypeBuilder<NotificationModel>& type) {
    type.Field("Enabled", &NotificationModel::Enabled);
  }
  bool Enabled = true;
};

}  // namespace Zelkin
