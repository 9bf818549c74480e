#pragma once

#include "engine/files/file.h"
#include "engine/object/object.h"

namespace Zelkin {

/// Holds the folder of the saved games while the game runs. Where not all of it can be read and written, the game is
/// played on a temporary copy: the problem is reported once and not by every save, and nothing replaces what may be good.
class DataFolder final : public Engine::Object {
 public:
  /// Throws when another game runs on the folder: the two would overwrite each other's progress.
  DataFolder();
  ~DataFolder() override;

 private:
  void MoveToStandIn();

  const Engine::Path _folder = Engine::Paths::Data();
  Engine::FolderLock _lock{_folder};
  Engine::Path _standIn;
};

}  // namespace Zelkin
