/*
 * Fetches word levels from web pages, one after another, and raises an event for each that was
 * parsed. An operation reads the range from the two input fields and starts GetLevels, which runs
 * the chosen source's routine for each number. Both sources prepare a request and a parser and
 * leave the rest to GetLevel, which sends, waits, unpacks and parses.
 */
#include "game/tools/level_import/word_stack_level_downloader.h"

#include "engine/files/file.h"
#include "engine/files/web_request.h"
#include "engine/ui/widgets/input_field.h"
#include "framework/platform/network/http_encoding.h"
#include "framework/util/log/log.h"
#include "game/tools/level_import/ws_level_parser.h"

namespace Zelkin {

using Engine::Format;
using Engine::Routine;
using Engine::WebRequest;

namespace {

constexpr int kPageTimeout = 30;  // seconds

/// Null, with an error in the log, when the request failed or its body cannot be unpacked.
std::optional<std::string> PageOf(const WebRequest& request) {
  std::string error = request.Error();
  try {
    const std::string encoding = Engine::ToLower(request.ResponseHeader("Content-Encoding"));
    if (request.Outcome() == WebRequest::Result::Success) {
      // "identity" is HTTP's name for a body that is not encoded, so it is passed on as no
      // encoding.
      return Veltrane::HttpEncoding::Decode(request.Bytes(), encoding == "identity" ? "" : encoding);
    }
  } catch (const std::exception& undecodable) {
    error = undecodable.what();
  }
  LogE("GetLevelFromSource ERROR: " + error);
  return std::nullopt;
}

}  // namespace

void WordStackLevelDownloader::Describe(Engine::TypeBuilder<WordStackLevelDownloader>& type) {
  using Self = WordStackLevelDownloader;
  type.Base<Component>()
      .Field("fromInputField", &Self::_fromInputField)
      .Field("toInputField", &Self::_toInputField)
      .Field("wordStackUrl", &Self::WORD_STACK_DOWNLOAD_LEVEL_URL)
      .Field("cresslowUrl", &Self::CRESSLOW_DOWNLOAD_LEVEL_URL)
      .Operation("WordStackDownloadLevelInRange", &Self::WordStackDownloadLevelInRange)
      .Operation("CresslowDownloadLevelInRange", &Self::CresslowDownloadLevelInRange);
}

void WordStackLevelDownloader::DownloadRange(Source source) {
  // Text that is no number becomes 0 and is refused below together with zero and negative numbers.
  const int from = Engine::ParseNumber<int>(Engine::Trim(_fromInputField->Text())).value_or(0);
  const int to = Engine::ParseNumber<int>(Engine::Trim(_toInputField->Text())).value_or(0);
  if (from > 0 && to > 0) {
    StartCoroutine(GetLevels(source, from, to));
  } else {
    LogE(Format("Wrong input from {0} to {1}", from, to));
  }
}

Routine WordStackLevelDownloader::GetLevels(Source source, int from, int to) {
  // Both ends are included: 3 to 5 fetches 3, 4 and 5, and a start beyond the end fetches nothing.
  // Counting the levels done keeps the counter from passing the end, even at the largest int.
  for (int done = from - 1; done < to; ++done) co_yield (this->*source)(done + 1);
}

Routine WordStackLevelDownloader::WordStackGetLevelFromSource(int level) {
  return GetLevel(level, std::make_shared<WebRequest>(WORD_STACK_DOWNLOAD_LEVEL_URL + Engine::ToText(level)),
                  std::make_shared<WordStackLevelParser>(), "/WordStackLevels/Levels.tsv");
}

Routine WordStackLevelDownloader::CresslowGetLevelFromSource(int level) {
  const auto request = std::make_shared<WebRequest>(Format(CRESSLOW_DOWNLOAD_LEVEL_URL, level));
  request->SetHeader("Accept", "*/*");
  // PageOf has to unpack whatever is offered here.
  request->SetHeader("Accept-Encoding", "gzip, deflate");
  request->SetHeader("User-Agent", "level-import/1.0");
  return GetLevel(level, request, std::make_shared<CresslowLevelParser>(), "/CresslowLevels/Levels.tsv");
}

// The request, the parser and the file name are taken by value, since the routine outlives the
// call that made it and needs them after the wait.
Routine WordStackLevelDownloader::GetLevel(int level, std::shared_ptr<WebRequest> request,
                                           std::shared_ptr<WSLevelParser> parser, std::string tsvFile) {
  request->SetTimeout(kPageTimeout);
  request->Send();
  co_yield request;
  const std::optional<std::string> page = PageOf(*request);
  // Ends this level's routine alone; GetLevels goes on to the next number.
  if (!page) co_return;
  parser->Parse(level, *page);
  // The model is null when parsing gave no level, and then no event is raised.
  if (parser->LevelModel) LevelParsed.Raise(*parser->LevelModel);
  SaveToTSV(level, parser->LevelModel.get(), Engine::Paths::Content().string() + tsvFile);
}

}  // namespace Zelkin
