/*
 * Builds the paths of saved games below the persistent data folder, and finds the users by reading
 * entry names back as ids. PathsManager::Init must have run, or these calls throw.
 */
#include "framework/data/storage/saved_games.h"

#include <filesystem>

#include "engine/object/text.h"
#include "framework/data/storage/files/paths_manager.h"

namespace Veltrane {

std::string SavedGames::Folder() {
  return PathsManager::Combine(PathsManager::AppPersistentDataPath(), FolderName);
}

std::string SavedGames::FolderOf(std::uint64_t userId) {
  return PathsManager::Combine(Folder(), Engine::ToText(userId));
}

std::string SavedGames::ModelOf(std::uint64_t userId) {
  return PathsManager::Combine(FolderOf(userId), ModelFileName);
}

std::vector<std::uint64_t> SavedGames::Users() {
  std::vector<std::uint64_t> users;
  std::error_code ignored;
  // With the error code a folder that cannot be opened gives an empty range instead of an
  // exception.
  for (const auto& folder : std::filesystem::directory_iterator(Folder(), ignored)) {
    if (const auto userId = Engine::ParseNumber<std::uint64_t>(folder.path().filename().string()))
      users.push_back(*userId);
  }
  return users;
}

}  // namespace Veltrane
