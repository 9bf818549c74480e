#pragma once

#include <cstdint>

namespace Veltrane {

class IAttrStorage;

/// How the stored own profile relates to the backend's. It outlasts the program.
struct ProfileSyncState {
  /// That of another user, or an unreadable one, counts as in sync.
  static ProfileSyncState Load(IAttrStorage& storage, std::uint64_t userId);
  void Save(IAttrStorage& storage, std::uint64_t userId) const;

  /// The backend has not confirmed the last change.
  bool IsUploadDue = false;
  /// It was generated while the backend could not be asked, which may know a real one: it must not be uploaded.
  bool IsProvisional = false;
  // What the player chose in a provisional profile; it is carried over to the real one.
  bool HasChosenName = false;
  bool HasChosenPortrait = false;
};

}  // namespace Veltrane
