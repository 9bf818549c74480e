#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/json.h"
#include "engine/object/ordered_map.h"
#include "engine/object/text.h"

namespace Zelkin::ContentMaker {

using Engine::Json;
using Path = std::filesystem::path;

/// What the designers wrote, and what is being made of it. Every mistake is thrown as a std::runtime_error.
class Content {
 public:
  Content(Path source, Path target) : _source(std::move(source)), _target(std::move(target)) {}

  /// A file below the designers' folder.
  std::string Read(const Path& file) const;
  Json ReadJson(const Path& file) const;
  /// The JSON files of one of their folders, sorted.
  std::vector<Path> List(const Path& folder) const;
  /// A file below the build's folder.
  void Write(const Path& file, std::string_view bytes) const;

  /// Adds to the document "game": objects merge, lists append, and any other value may be set only once.
  void AddToGame(const Json& fragment);
  /// The same at a path of keys below its "config".
  void AddToConfig(const std::vector<std::string>& keys, Json value);
  /// Adds an English text to the table.
  void AddText(const std::string& key, const std::string& text);

  /// Writes the document with its version, and the text table.
  void WriteDocuments();

 private:
  Path _source, _target;
  Json _game = Json::Members();
  Engine::OrderedMap<std::string, std::string> _texts;  // by key
};

/// Throws what is wrong with a value, and its line.
[[noreturn]] void Fail(const Json& where, const std::string& what);

/// Refuses members with other names, which nobody would read.
void AllowKeys(const Json& object, const std::vector<std::string>& keys);

/// Refuses a word that players could not spell. Its letters are capitals, or small ones where `first` is 'a'.
void NeedLetters(const Json& where, std::string_view word, char first = 'A');

/// A member that must be there, be of that kind and not be empty: `Need<std::string>(level, "title")`.
template <class T>
const T& Need(const Json& object, std::string_view name) {
  const Json* member = object.Find(name);
  const T* value = member ? member->Get<T>() : nullptr;
  bool isThere = value != nullptr;
  if constexpr (requires { value->empty(); }) isThere = isThere && !value->empty();
  if (isThere) return *value;
  Fail(member ? *member : object, "\"" + std::string(name) + "\" is missing, empty or of the wrong kind");
}

/// Runs work on a file; a failure says which file it was.
template <class Work>
void InFile(const Path& file, const Work& work) {
  try {
    work();
  } catch (const std::exception& failure) {
    throw std::runtime_error("content/" + file.string() + ": " + failure.what());
  }
}

// The steps, a file each.
void AddBoardLevels(Content& content);
void AddTrivia(Content& content);
void MakeLevelTables(Content& content);
void MakeWordLists(Content& content, const Path& dictionary);

}  // namespace Zelkin::ContentMaker
