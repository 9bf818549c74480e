#pragma once

#include <cstdint>
#include <string>

namespace Veltrane {

/// Where saved games lie: a folder for each user, named after the id.
struct SavedGames {
  static constexpr const char* FolderName = "SavedData";
  static constexpr const char* ModelFileName = "model.json";

  static std::string Folder();
  static std::string FolderOf(std::uint64_t userId);
  static std::string ModelOf(std::uint64_t userId);
  /// The user whose model was saved last; 0 when there is none.
  static std::uint64_t FindLastSavedUserId();
};

}  // namespace Veltrane
