/*
 * Reads the designers' files, gathers a game document and a table of English texts in memory, and
 * writes both at the end. The steps add their parts through AddToGame, AddToConfig and AddText,
 * which throw when two sources disagree. WriteDocuments has to come last: it turns the globals
 * into a list, and parts added afterwards are not in the files it wrote. The free functions check
 * input and throw with its line, to which InFile adds the file.
 */
#include "game/tools/content_maker/content.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "engine/files/file.h"

namespace Zelkin::ContentMaker {

namespace {

// Casting const away is allowed because the object itself is not const.
Json* FindMember(Json& object, std::string_view name) {
  return const_cast<Json*>(object.Find(name));
}

// Merging {"a": [2], "b": 3} into {"a": [1]} gives {"a": [1, 2], "b": 3}. Merging {"b": 4} after
// that throws "/b is already 3 elsewhere". The path only serves this message.
void Merge(Json& into, const Json& from, const std::string& path) {
  if (into.Get<Json::Members>() && from.Get<Json::Members>()) {
    for (const auto& [name, value] : *from.Get<Json::Members>()) {
      if (Json* known = FindMember(into, name)) {
        Merge(*known, value, path + "/" + name);
      } else {
        into.Get<Json::Members>()->emplace_back(name, value);
      }
    }
  } else if (auto* list = into.Get<Json::List>(); list && from.Get<Json::List>()) {
    list->insert(list->end(), from.Get<Json::List>()->begin(), from.Get<Json::List>()->end());
  } else if (into.Write() != from.Write()) {
    // The same value given twice does not get here. The known value is cut to 80 characters to
    // keep the message short.
    throw std::runtime_error(path + " is already " + into.Write().substr(0, 80) + " elsewhere");
  }
}

}  // namespace

std::string Content::Read(const Path& file) const {
  std::ifstream stream(_source / file, std::ios::binary);
  if (!stream) throw std::runtime_error("cannot read " + (_source / file).string());
  // An empty file gives an empty string and no error.
  return (std::ostringstream() << stream.rdbuf()).str();
}

Json Content::ReadJson(const Path& file) const {
  return Json::Parse(Read(file));
}

std::vector<Path> Content::List(const Path& folder) const {
  std::vector<Path> files;
  for (const auto& entry : std::filesystem::directory_iterator(_source / folder)) {
    const Path name = entry.path().filename();
    if (name.extension() == ".json" && !Engine::IsHiddenName(name.string())) files.push_back(folder / name);
  }
  // A directory is listed in no particular order, so without sorting the merged lists could come
  // out differently on another machine.
  std::ranges::sort(files);
  return files;
}

void Content::Write(const Path& file, std::string_view bytes) const {
  std::filesystem::create_directories((_target / file).parent_path());
  std::ofstream stream(_target / file, std::ios::binary);
  // Flushing is part of the test, because a failed write may show only once the buffered bytes go
  // out.
  if (!(stream << bytes).flush()) throw std::runtime_error("cannot write " + (_target / file).string());
}

void Content::AddToGame(const Json& fragment) {
  Merge(_game, fragment, "");
}

void Content::AddToConfig(const std::vector<std::string>& keys, Json value) {
  // Wraps from the last key outwards: the keys a and b with the value 1 give {"b": 1}, then {"a":
  // {"b": 1}}.
  for (auto key = keys.rbegin(); key != keys.rend(); ++key) value = Json::Members{{*key, value}};
  AddToGame(Json::Members{{"config", value}});
}

void Content::AddText(const std::string& key, const std::string& text) {
  const std::string* known = _texts.Find(key);
  // Several sources may add the same key as long as their texts agree.
  if (known && *known != text) {
    throw std::runtime_error("the text " + key + " is already \"" + *known + "\" elsewhere");
  }
  if (!known) _texts.Set(key, text);
}

void Content::WriteDocuments() {
  const Json* sections = _game.Find("config") ? _game.Find("config")->Find("globals") : nullptr;
  Json* globals = sections ? FindMember(const_cast<Json&>(*sections), "globals") : nullptr;
  if (!globals) throw std::runtime_error("no file of config/ has globals");
  // The version must be read while the globals are still an object, as the list that replaces them
  // below has no member of that name.
  Write("config_version.json",
        Json(Json::Members{{"config_version", Need<std::int64_t>(*globals, "config_version")}}).Write());

  Json::List entries;  // the game reads a version only from this form
  // {"config_version": 7} becomes [{"key": "config_version", "value": 7}].
  for (const auto& [key, value] : *globals->Get<Json::Members>()) {
    entries.push_back(Json::Members{{"key", key}, {"value", value}});
  }
  *globals = entries;
  Write("game.json", _game.Write());

  Json::List table;
  for (const auto& [key, text] : _texts) table.push_back(Json::Members{{key, text}});
  Write("localization/en.json", Json(table).Write());
}

void Fail(const Json& where, const std::string& what) {
  throw std::runtime_error(Engine::Format("line {0}: {1}", where.Line, what));
}

void AllowKeys(const Json& object, const std::vector<std::string>& keys) {
  if (!object.Get<Json::Members>()) Fail(object, "expected names and values in braces");
  for (const auto& [key, value] : *object.Get<Json::Members>()) {
    if (std::ranges::count(keys, key)) continue;
    std::string expected;
    for (const std::string& known : keys) expected += (expected.empty() ? "" : ", ") + known;
    // The failure is reported at the member's value, so the line leads to the wrong name and not
    // to the start of the object.
    Fail(value, Engine::Format("\"{0}\" is not one of {1}", key, expected));
  }
}

void NeedLetters(const Json& where, std::string_view word, char first) {
  // The range follows from its first letter: 'A' gives A to Z, and 'a' gives a to z. An empty word
  // passes.
  const char last = static_cast<char>(first + 25);
  if (std::ranges::all_of(word, [&](char letter) { return letter >= first && letter <= last; })) return;
  Fail(where, Engine::Format("\"{0}\" has more than the letters {1} to {2}", word, std::string(1, first),
                             std::string(1, last)));
}

}  // namespace Zelkin::ContentMaker
