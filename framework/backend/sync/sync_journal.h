#pragma once

#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

class IUserService;

/// Which player models the backend may hold that the saved game descends from: the last one that it sent or
/// confirmed, those sent to it since, and those that were loaded without it. When a login brings one of these, the saved
/// game is the newer one; any other was made elsewhere.
///
/// Their hashes lie in a file beside the current user's saved game, and are never written ahead of it. Key order and
/// spacing do not count, nor what a number loses as a double.
class SyncJournal final : public Engine::Object {
 public:
  static constexpr const char* FileName = "sync_journal.txt";

  static void Describe(Engine::TypeBuilder<SyncJournal>& type);

  bool Contains(const Attr& model);
  /// The saved game was replaced by this model, of the backend or of a new player.
  void StartFrom(const Attr& model);
  /// The backend may have this model from now on. Call it before the model leaves: the answer may never come.
  void RecordSent(const Attr& model);
  /// The backend has this model, so it no longer has an earlier one.
  void RecordConfirmed(const Attr& model);

 private:
  std::string FilePath() const;
  std::string ModelFile() const;
  std::vector<std::string>::iterator Find(const Attr& model);
  /// Reads the current user's file, unless it is open already.
  void Open();
  void Write() const;

  IUserService* _userService = nullptr;
  std::string _file;
  std::vector<std::string> _hashes;  // oldest first
};

}  // namespace Veltrane
