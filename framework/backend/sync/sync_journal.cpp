#include "framework/backend/sync/sync_journal.h"

#include <algorithm>
#include <cmath>

#include "engine/files/file.h"
#include "engine/files/full_disk.h"
#include "engine/object/text.h"
#include "framework/backend/user/user_service.h"
#include "framework/data/storage/saved_games.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/log/log.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

void AppendCanonicalText(std::string_view value, std::string& text) {
  text.append(std::to_string(value.size())).append(":").append(value);
}

/// One text for all spellings of a document: keys sorted, and 2.0 like 2.
void AppendCanonical(const Attr& node, std::string& text) {
  if (node.IsDic()) {
    std::vector<std::string> keys = node.AsDic().Keys();
    std::ranges::sort(keys);
    text += '{';
    for (const std::string& key : keys) {
      AppendCanonicalText(key, text);
      AppendCanonical(node[key], text);
    }
    text += '}';
    return;
  }
  if (node.IsList()) {
    text += '[';
    for (const Attr& item : node.AsList()) AppendCanonical(item, text);
    text += ']';
    return;
  }
  const AttrValueType type = node.AsValue().AttrValueType();
  const bool isReal = type == AttrValueType::FLOAT || type == AttrValueType::DOUBLE;
  const bool isWhole = isReal && std::abs(node.ToDouble()) < 1e18 && std::trunc(node.ToDouble()) == node.ToDouble();
  text += type == AttrValueType::STRING ? '"' : '#';
  AppendCanonicalText(isWhole ? std::to_string(node.ToLong()) : node.ToString(), text);
}

std::string HashOfModel(const Attr& model) {
  std::string text;
  AppendCanonical(model, text);
  return CryptographyUtils::SHA256(text);
}

}  // namespace

void SyncJournal::Describe(Engine::TypeBuilder<SyncJournal>& type) {
  type.Required(&SyncJournal::_userService);
}

bool SyncJournal::Contains(const Attr& model) const {
  return std::ranges::count(Read(), HashOfModel(model)) > 0;
}

void SyncJournal::StartFrom(const Attr& model) {
  const std::vector<std::string> hashes{HashOfModel(model)};
  Write(hashes);
  Write(hashes);  // the first becomes the backup, so that there is one, and none of earlier models
}

void SyncJournal::RecordSent(const Attr& model) {
  const std::string hash = HashOfModel(model);
  std::vector<std::string> hashes = Read();
  if (hashes.empty()) return StartFrom(model);
  if (hashes.back() == hash) return;
  std::erase(hashes, hash);
  hashes.push_back(hash);
  Write(hashes);
}

void SyncJournal::RecordConfirmed(const Attr& model) {
  const std::vector<std::string> hashes = Read();
  const auto confirmed = std::ranges::find(hashes, HashOfModel(model));
  if (confirmed != hashes.begin() && confirmed != hashes.end()) Write({confirmed, hashes.end()});
}

std::string SyncJournal::FilePath() const {
  return Engine::Path(SavedGames::FolderOf(_userService->UserId())) / FileName;
}

std::vector<std::string> SyncJournal::Read() const {
  std::vector<std::string> hashes;
  // Without the journal the backend's model wins over an offline session, so a damaged one gives way to its backup.
  Engine::KeptFile(FilePath()).Read([&](const std::string& text) {
    const auto lines = Engine::Split(text, '\n');
    const auto isHash = [size = CryptographyUtils::SHA256("").size()](std::string_view line) {
      return line.size() == size;
    };
    if (lines.empty() || !std::ranges::all_of(lines, isHash)) throw std::runtime_error("it holds no list of hashes");
    hashes.assign(lines.begin(), lines.end());
  });
  return hashes;
}

void SyncJournal::Write(const std::vector<std::string>& hashes) const {
  try {
    Engine::KeptFile(FilePath()).Write(StringUtils::Join(hashes, "\n"));
  } catch (const std::exception& error) {  // must not keep the player's state from the backend as well
    if (!Engine::ReportIfDiskIsFull(error)) LogX(error);
  }
}

}  // namespace Veltrane
