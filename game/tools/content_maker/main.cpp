// content_maker CONTENT TARGET DICTIONARY
//
// Run by the build. Makes what the game reads from what designers write: the configuration document "game" from
// config/ and levels/, the English text table from texts/en/, and the word lists.
#include <iostream>

#include "game/tools/content_maker/content.h"

using namespace Zelkin::ContentMaker;

namespace {

void AddTexts(Content& content, const Json& texts) {
  if (!texts.Get<Json::Members>()) throw std::runtime_error("expected an object of keys and texts");
  for (const auto& entry : *texts.Get<Json::Members>())
    content.AddText(entry.first, Need<std::string>(texts, entry.first));
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "usage: content_maker CONTENT TARGET DICTIONARY\n";
    return 2;
  }
  try {
    Content content(arguments[1], arguments[2]);
    for (const Path& file : content.List("config")) InFile(file, [&] { content.AddToGame(content.ReadJson(file)); });
    for (const Path& file : content.List("texts/en")) InFile(file, [&] { AddTexts(content, content.ReadJson(file)); });
    AddBoardLevels(content);
    AddTrivia(content);
    MakeLevelTables(content);
    content.WriteDocuments();
    MakeWordLists(content, arguments[3]);
    return 0;
  } catch (const std::exception& failure) {
    std::cerr << "error: " << failure.what() << "\n";
    return 1;
  }
}
