#include "framework/data/storage/saved_games.h"

#include <map>
#include <ranges>

#include "engine/files/file_writer.h"
#include "engine/object/record.h"
#include "framework/data/storage/files/paths_manager.h"

namespace Veltrane {

namespace {

/// The part of a saved model that tells whose it is.
struct SavedOwner {
  struct Player {
    static void Describe(Engine::TypeBuilder<Player>& type) { type.Field("UserId", &Player::UserId); }
    std::uint64_t UserId = 0;
  };
  static void Describe(Engine::TypeBuilder<SavedOwner>& type) { type.Field("_playerData", &SavedOwner::Data); }
  Player Data;
};

}  // namespace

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
  std::multimap<std::filesystem::file_time_type, std::uint64_t, std::greater<>> saves;
  std::error_code ignored;
  for (const auto& folder : std::filesystem::directory_iterator(Folder(), ignored)) {
    const Engine::Path file = folder.path() / ModelFileName;
    SavedOwner owner;
    Engine::FileWriter::Get().Read(file, [&](const std::string& text) { Engine::ReadRecord(owner, text); });
    const std::uint64_t userId = owner.Data.UserId;
    if (userId == 0 || Engine::ToText(userId) != folder.path().filename()) continue;
    saves.emplace(std::filesystem::last_write_time(file, ignored), userId);
  }
  const auto users = std::views::values(saves);
  return {users.begin(), users.end()};
}

}  // namespace Veltrane
