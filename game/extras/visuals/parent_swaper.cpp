/*
 * Moves its object under another parent and back again, with a single remembered parent to return
 * to.
 */
#include "game/extras/visuals/parent_swaper.h"

namespace Zelkin {

void ParentSwaper::SwapToParent(Engine::Transform* newParent, bool refreshBackupParent, bool worldPositionStays) {
  Engine::Transform* parent = Transform().Parent();
  // Leaving before the backup is touched keeps a repeated swap from recording the temporary parent
  // as the one to return to.
  if (parent == newParent) return;
  if (refreshBackupParent) _parentBackup = parent;
  Transform().SetParent(newParent, worldPositionStays);
}

void ParentSwaper::RestoreParent(bool worldPositionStays) {
  if (_parentBackup) Transform().SetParent(_parentBackup.Get(), worldPositionStays);
}

}  // namespace Zelkin
