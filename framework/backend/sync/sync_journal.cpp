#include "framework/backend/sync/sync_journal.h"

#include <algorithm>
#include <cmath>

#include "engine/files/file_writer.h"
#include "engine/object/text.h"
#include "framework/backend/user/user_service.h"
#include "framework/data/storage/saved_games.h"
#include "framework/util/crypto/cryptography_utils.h"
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

bool SyncJournal::Contains(const Attr& model) {
  _file.clear();  // it is compared with a saved game, and the disk may have taken neither
  Open();
  return std::ranges::count(_hashes, HashOfModel(model)) > 0;
}

void SyncJournal::StartFrom(const Attr& model) {
  Open();
  _hashes = {HashOfModel(model)};
  const auto write = [file = Engine::KeptFile(_file), text = _hashes[0]] {
    file.Write(text);
    file.Write(text);  // the first becomes the backup, so that there is one, and none of earlier models
  };
  Engine::FileWriter::Get().Run(write);
}

void SyncJournal::RecordSent(const Attr& model) {
  Open();
  const std::string hash = HashOfModel(model);
  if (_hashes.empty()) return StartFrom(model);
  if (_hashes.back() == hash) return;
  std::erase(_hashes, hash);
  _hashes.push_back(hash);
  Write();
}

void SyncJournal::RecordConfirmed(const Attr& model) {
  Open();
  const auto confirmed = std::ranges::find(_hashes, HashOfModel(model));
  if (confirmed == _hashes.begin() || confirmed == _hashes.end()) return;
  _hashes.erase(_hashes.begin(), confirmed);
  Write();
}

std::string SyncJournal::FilePath() const {
  return Engine::Path(SavedGames::FolderOf(_userService->UserId())) / FileName;
}

void SyncJournal::Open() {
  const std::string file = FilePath();
  if (file == _file) return;
  _file = file;
  _hashes.clear();
  Engine::FileWriter::Get().Wait();
  // Without the journal the backend's model wins over an offline session, so a damaged one gives way to its backup.
  Engine::KeptFile(file).Read([&](const std::string& text) {
    const auto lines = Engine::Split(text, '\n');
    const auto isHash = [size = CryptographyUtils::SHA256("").size()](std::string_view line) {
      return line.size() == size;
    };
    if (lines.empty() || !std::ranges::all_of(lines, isHash)) throw std::runtime_error("it holds no list of hashes");
    _hashes.assign(lines.begin(), lines.end());
  });
}

void SyncJournal::Write() const {
  Engine::FileWriter::Get().Write(_file, StringUtils::Join(_hashes, "\n"));
}

}  // namespace Veltrane
