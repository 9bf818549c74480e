/*
 * Keeps hashes of the player models that the backend may hold, one per line in a file of the
 * current user. A model is turned into a canonical text and then hashed, so different spellings of
 * one document give the same hash. Each public method that takes a model calls Open first, because
 * the user may have changed since the last call.
 */
#include "framework/backend/sync/sync_journal.h"

#include <algorithm>
#include <cmath>

#include "engine/files/file_writer.h"
#include "engine/object/text.h"
#include "framework/backend/user/user_service.h"
#include "framework/data/attr/numbers/number_text.h"
#include "framework/data/storage/saved_games.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

// The length in front keeps neighbours apart: ab becomes 2:ab, so a key and its value cannot run
// together into the text of another document.
void AppendCanonicalText(std::string_view value, std::string& text) {
  text.append(std::to_string(value.size())).append(":").append(value);
}

enum class Numbers { AsDoubles, ByDigits };

std::string CanonicalNumber(const Attr& node, AttrValueType type, Numbers numbers) {
  if (numbers == Numbers::AsDoubles) return NumberText::Exact(node.ToDouble());
  const bool isReal = type == AttrValueType::FLOAT || type == AttrValueType::DOUBLE;
  // A whole real is written like an integer: 5.0 gives 5. The limit stays below the 64-bit maximum
  // of about 9.2e18; larger values and NaN keep their own text.
  const bool isWhole = isReal && std::abs(node.ToDouble()) < 1e18 && std::trunc(node.ToDouble()) == node.ToDouble();
  return isWhole ? std::to_string(node.ToLong()) : node.ToString();
}

/// One text for all spellings of a document: keys sorted, and numbers equal when their doubles are, since many backends
/// keep all numbers as doubles.
void AppendCanonical(const Attr& node, Numbers numbers, std::string& text) {
  if (node.IsDic()) {
    std::vector<std::string> keys = node.AsDic().Keys();
    // With sorted keys, {"b":"y","a":"x"} gives {1:a"1:x1:b"1:y} in whatever order they came.
    // Lists are not sorted, so their order counts.
    std::ranges::sort(keys);
    text += '{';
    for (const std::string& key : keys) {
      AppendCanonicalText(key, text);
      AppendCanonical(node[key], numbers, text);
    }
    text += '}';
    return;
  }
  if (node.IsList()) {
    text += '[';
    for (const Attr& item : node.AsList()) AppendCanonical(item, numbers, text);
    text += ']';
    return;
  }
  const AttrValueType type = node.AsValue().AttrValueType();
  // Relies on the numeric types standing from INT upward in the enum.
  const bool isNumber = type >= AttrValueType::INT;
  // The mark tells the string 5 from the number 5.
  text += type == AttrValueType::STRING ? '"' : '#';
  AppendCanonicalText(isNumber ? CanonicalNumber(node, type, numbers) : node.ToString(), text);
}

std::string HashOfModel(const Attr& model, Numbers numbers = Numbers::AsDoubles) {
  std::string text;
  AppendCanonical(model, numbers, text);
  return CryptographyUtils::SHA256(text);
}

}  // namespace

void SyncJournal::Describe(Engine::TypeBuilder<SyncJournal>& type) {
  type.Required(&SyncJournal::_userService);
}

bool SyncJournal::Contains(const Attr& model) {
  Open();
  return Find(model) != _hashes.end();
}

// The iterator points into _hashes and holds only until the list changes.
std::vector<std::string>::iterator SyncJournal::Find(const Attr& model) {
  const auto found = std::ranges::find(_hashes, HashOfModel(model));
  // Journals of earlier versions told numbers apart by their digits.
  return found != _hashes.end() ? found : std::ranges::find(_hashes, HashOfModel(model, Numbers::ByDigits));
}

void SyncJournal::StartFrom(const Attr& model) {
  Open();
  _hashes = {HashOfModel(model)};
  Engine::FileWriter::Get().Replace(_file, _hashes[0], ModelFile());
}

void SyncJournal::RecordSent(const Attr& model) {
  Open();
  const std::string hash = HashOfModel(model);
  if (_hashes.empty()) return StartFrom(model);
  if (_hashes.back() == hash) return;
  // A model that is sent again moves to the end: [A, B, C] and B give [A, C, B].
  std::erase(_hashes, hash);
  _hashes.push_back(hash);
  Write();
}

void SyncJournal::RecordConfirmed(const Attr& model) {
  Open();
  const auto confirmed = Find(model);
  // [A, B, C] with B confirmed leaves [B, C], as C may have been sent since. An unknown model must
  // stop here, or the erase below would empty the list.
  if (confirmed == _hashes.begin() || confirmed == _hashes.end()) return;
  _hashes.erase(_hashes.begin(), confirmed);
  Write();
}

std::string SyncJournal::ModelFile() const {
  return SavedGames::ModelOf(_userService->UserId());
}

std::string SyncJournal::FilePath() const {
  return Engine::Path(SavedGames::FolderOf(_userService->UserId())) / FileName;
}

void SyncJournal::Open() {
  const std::string file = FilePath();
  // The path contains the user's folder, so a change of account loads the other journal.
  if (file == _file) return;
  std::vector<std::string> hashes;
  // Without the journal the backend's model wins over an offline session, so a damaged one gives way to its backup.
  Engine::FileWriter::Get().Read(file, [&](const std::string& text) {
    const auto lines = Engine::Split(text, '\n');
    const auto isHash = [size = CryptographyUtils::SHA256("").size()](std::string_view line) {
      return line.size() == size;
    };
    if (lines.empty() || !std::ranges::all_of(lines, isHash)) throw std::runtime_error("it holds no list of hashes");
    hashes.assign(lines.begin(), lines.end());
  });
  // Both members change only after the read, so if it throws, the old path and hashes still belong
  // together.
  _hashes = std::move(hashes);
  _file = file;  // one that cannot be read now is read again
}

void SyncJournal::Write() const {
  Engine::FileWriter::Get().Write(_file, StringUtils::Join(_hashes, "\n"), ModelFile());
}

}  // namespace Veltrane
