#pragma once

#include "engine/scene/scene_object.h"

namespace Zelkin {

/// Lets its object hang elsewhere for a while: above an overlay, for example.
class ParentSwaper : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ParentSwaper>& type) { type.Base<Component>(); }

  /// It will return to where it was at its start, or to where it is now when the backup is refreshed.
  void SwapToParent(Engine::Transform* newParent, bool refreshBackupParent = false, bool worldPositionStays = false);
  void RestoreParent(bool worldPositionStays = false);

 protected:
  void OnStart() override { _parentBackup = Transform().Parent(); }

 private:
  Engine::Ref<Engine::Transform> _parentBackup;
};

}  // namespace Zelkin
