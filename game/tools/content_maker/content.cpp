#include "game/tools/content_maker/content.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace Zelkin::ContentMaker {

namespace {

Json* FindMember(Json& object, std::string_view name) {
  return const_cast<Json*>(object.Find(name));
}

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
    throw std::runtime_error(path + " is already " + into.Write().substr(0, 80) + " elsewhere");
  }
}

}  // namespace

std::string Content::Read(const Path& file) const {
  std::ifstream stream(_source / file, std::ios::binary);
  if (!stream) throw std::runtime_error("cannot read " + (_source / file).string());
  return (std::ostringstream() << stream.rdbuf()).str();
}

Json Content::ReadJson(const Path& file) const {
  return Json::Parse(Read(file));
}

std::vector<Path> Content::List(const Path& folder) const {
  std::vector<Path> files;
  for (const auto& entry : std::filesystem::directory_iterator(_source / folder)) {
    if (entry.path().extension() == ".json") files.push_back(folder / entry.path().filename());
  }
  std::ranges::sort(files);
  return files;
}

void Content::Write(const Path& file, std::string_view bytes) const {
  std::filesystem::create_directories((_target / file).parent_path());
  std::ofstream stream(_target / file, std::ios::binary);
  if (!(stream << bytes).flush()) throw std::runtime_error("cannot write " + (_target / file).string());
}

void Content::AddToGame(const Json& fragment) {
  Merge(_game, fragment, "");
}

void Content::AddToConfig(const std::vector<std::string>& keys, Json value) {
  for (auto key = keys.rbegin(); key != keys.rend(); ++key) value = Json::Members{{*key, value}};
  AddToGame(Json::Members{{"config", value}});
}

std::string Content::AddText(const std::string& key, const std::string& text) {
  Merge(_texts, Json::Members{{key, text}}, "the text ");
  return key;
}

void Content::WriteDocuments() {
  const Json* sections = _game.Find("config") ? _game.Find("config")->Find("globals") : nullptr;
  Json* globals = sections ? FindMember(const_cast<Json&>(*sections), "globals") : nullptr;
  if (!globals) throw std::runtime_error("no file of config/ has globals");
  Write("config_version.json",
        Json(Json::Members{{"config_version", Need<std::int64_t>(*globals, "config_version")}}).Write());

  Json::List entries;  // the game reads a version only from this form
  for (const auto& [key, value] : *globals->Get<Json::Members>()) {
    entries.push_back(Json::Members{{"key", key}, {"value", value}});
  }
  *globals = entries;
  Write("game.json", _game.Write());

  Json::List table;
  for (const auto& text : *_texts.Get<Json::Members>()) table.push_back(Json::Members{text});
  Write("localization/en.json", Json(table).Write());
}

}  // namespace Zelkin::ContentMaker
