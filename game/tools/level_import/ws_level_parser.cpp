/*
 * Turns raw level text into a WSLevelModel and a model back into a line of the level list. Parse
 * hands a web page to the ReadPage of the derived class, while ParseRSV splits a tab-separated
 * line itself; both end in SetModel, which alone builds the model or clears it. The page readers
 * cut pieces out of the HTML by fixed markers instead of parsing it. Removing duplicate words is a
 * separate step, to be called after a parse.
 */
#include "game/tools/level_import/ws_level_parser.h"

#include <algorithm>

#include "engine/object/record.h"
#include "framework/util/log/log.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/tools/level_import/html_entities.h"

namespace Zelkin {

using Engine::Format;

namespace {

/// The text between the first `opening` and the next `closing`; `rest` moves behind it.
std::optional<std::string_view> TakeBetween(std::string_view& rest, std::string_view opening,
                                            std::string_view closing) {
  // With `<b>` and `</b>`, the text `x<b>hi</b>y` has its marker at 1, begins at 4 and ends at 6:
  // "hi" is returned and "y" stays in `rest`. If either marker is missing, `rest` is left as it
  // was.
  const std::size_t marker = rest.find(opening);
  if (marker == rest.npos) return std::nullopt;
  const std::size_t begin = marker + opening.size(), end = rest.find(closing, begin);
  if (end == rest.npos) return std::nullopt;
  const std::string_view found = rest.substr(begin, end - begin);
  rest.remove_prefix(end + closing.size());
  return found;
}

std::optional<std::string_view> Between(std::string_view text, std::string_view opening, std::string_view closing) {
  // `text` is this function's own copy of the view, so the caller can search the same page again
  // from its start.
  return TakeBetween(text, opening, closing);
}

}  // namespace

void WSLevelParser::Parse(int level, std::string_view webRawData) {
  SetModel(level, ReadPage(level, webRawData));
}

void WSLevelParser::ParseRSV(int level, std::string_view tsvRawData) {
  const std::vector<std::string_view> columns = Engine::Split(tsvRawData, '\t');
  // The words are in column 1 and the title in column 3, so a shorter line cannot be read.
  if (columns.size() < 4) return SetModel(level, std::nullopt);
  try {
    Page page{std::string(columns[3])};
    Engine::ReadRecord(page.Words, columns[1]);
    SetModel(level, std::move(page));
  } catch (const Engine::JsonError&) {
    SetModel(level, std::nullopt);
  }
}

void WSLevelParser::SetModel(int level, std::optional<Page> page) {
  _level = level;
  // A failed parse replaces the previous model with null, so an old level is never taken for the
  // new one.
  LevelModel = page ? std::make_shared<WSLevelModel>(level, page->Title, page->Words, _idPrefix) : nullptr;
  if (page) {
    LogI(Format("WSLevelParser== level: {0} title: {1} wordCount: {2}", level, page->Title, page->Words.size()));
  } else {
    LogE(Format("WSLevelParser=ERROR= level: {0}", level));
  }
}

std::optional<std::string> WSLevelParser::ParseLevelToJsonString(int level, const WSLevelModel* levelModel) {
  if (!levelModel) return Format("{0}\t\t\t", level);
  const std::string_view id = levelModel->Id;
  // The number written comes from the model's id, not from `level`, which serves only the line for
  // a null model.
  const auto number = id.starts_with("WS_") ? Engine::ParseNumber<int>(id.substr(3)) : std::nullopt;
  if (!number) return std::nullopt;
  return Format("{0}\t{1}\t\t{2}", *number, Engine::WriteRecord(levelModel->WordList), levelModel->Title);
}

void WSLevelParser::FixDuplicateWords() {
  if (!LevelModel) return;
  const std::size_t before = LevelModel->WordList.size();
  LevelModel->WordList = CheckForDuplicated(LevelModel->WordList);
  // The list can only shrink, so this unsigned subtraction cannot wrap.
  const std::size_t removed = before - LevelModel->WordList.size();
  if (removed > 0) LogE(Format("FixDuplicateWords found duplicate {0} count {1}", LevelModel->Id, removed));
}

std::vector<std::string> WSLevelParser::CheckForDuplicated(const std::vector<std::string>& words) {
  std::vector<std::string> distinct;
  for (const std::string& word : words) {
    if (!std::ranges::count(distinct, word)) distinct.push_back(word);
  }
  return distinct;
}

auto WordStackLevelParser::ReadPage(int, std::string_view html) const -> std::optional<Page> {
  const auto title = Between(html, "<h3>Title: ", "</h3>");
  if (!title) return std::nullopt;
  Page page{DecodeHtmlEntities(*title)};
  // Each call moves `html` behind the word it found, which is what ends the loop. A page with a
  // title but no words still counts as read.
  while (const auto word = TakeBetween(html, "class=\"level-word\">", "</a>")) {
    page.Words.push_back(Engine::ToLower(*word));
  }
  return page;
}

auto CresslowLevelParser::ReadPage(int level, std::string_view html) const -> std::optional<Page> {
  // The number and the sign after it are part of the marker, so level 1 does not match a page for
  // level 12. The second wording is tried only when the first is absent.
  auto title = Between(html, Format("<b>Cresslow Level {0}, title: ", level), "</b>");
  if (!title) title = Between(html, Format("<b>Cresslow Level {0}. Title of this level: ", level), "</b>");
  const auto words = Between(html, "<div class=\"level-words\">", "</div>");
  if (!title || !words) return std::nullopt;
  Page page{DecodeHtmlEntities(*title)};
  for (const std::string_view word : Engine::Split(*words, ',')) page.Words.emplace_back(Engine::Trim(word));
  return page;
}

}  // namespace Zelkin
