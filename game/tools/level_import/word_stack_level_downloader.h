#pragma once

#include <memory>
#include <string>

#include "engine/object/event.h"
#include "engine/scene/component.h"

namespace Engine {
class InputField;
class WebRequest;
}  // namespace Engine

namespace Zelkin {

class WSLevelModel;
class WSLevelParser;

/// For level authors (`./play --scene level_import`): fetches a range of levels from one of two sources, one at a time.
/// A page that cannot be fetched or parsed is logged and skipped.
class WordStackLevelDownloader final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WordStackLevelDownloader>& type);

  std::string WORD_STACK_DOWNLOAD_LEVEL_URL;  // the level's number is appended
  std::string CRESSLOW_DOWNLOAD_LEVEL_URL;    // with {0} for the level's number
  Engine::Event<const WSLevelModel&> LevelParsed;

  void WordStackDownloadLevelInRange() { DownloadRange(&WordStackLevelDownloader::WordStackGetLevelFromSource); }
  void CresslowDownloadLevelInRange() { DownloadRange(&WordStackLevelDownloader::CresslowGetLevelFromSource); }
  Engine::Routine WordStackGetLevelFromSource(int level);
  Engine::Routine CresslowGetLevelFromSource(int level);

  /// Writes nothing: the game ships only levels of its own.
  void SaveToTSV(int /*level*/, const WSLevelModel* /*levelModel*/, const std::string& /*tsvFilePath*/) {}

 private:
  using Source = Engine::Routine (WordStackLevelDownloader::*)(int level);

  void DownloadRange(Source source);
  Engine::Routine GetLevels(Source source, int from, int to);
  Engine::Routine GetLevel(int level, std::shared_ptr<Engine::WebRequest> request,
                           std::shared_ptr<WSLevelParser> parser, std::string tsvFile);

  Engine::Ref<Engine::InputField> _fromInputField, _toInputField;
};

}  // namespace Zelkin
