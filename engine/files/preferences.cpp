/*
 * Holds the values in memory, filled once from the file, and hands the whole store to FileWriter
 * for each save. Setters change the memory and mark it; Flush does the saving, on pause, on
 * quitting, or from the destructor if there is still news.
 */
#include "engine/files/preferences.h"

#include <limits>

#include "engine/files/file_writer.h"
#include "engine/frame/loop.h"

namespace Engine {

namespace {
Path File() {
  return Paths::Data() / Preferences::FileName;
}
}  // namespace

Preferences& Preferences::Get() {
  return Loop::Current().Part<Preferences>();
}

Preferences::Preferences() {
  Loop::Current().Paused += Method<&Preferences::OnPaused>(this);
  Loop::Current().Quitting += Method<&Preferences::Flush>(this);
  try {
    FileWriter::Get().Read(File(), [this](const std::string& text) {
      const Json document = Json::Parse(text);
      const auto* members = document.Get<Json::Members>();
      // Thrown into KeptFile::Read, this sets the file aside and has .before tried.
      if (!members) throw std::runtime_error("it holds no object");
      for (const auto& [key, value] : *members) _values.Set(key, value);
    });
  } catch (const std::filesystem::filesystem_error&) {  // the writer has reported it
    // Values still work in memory, but Flush writes nothing for the rest of the run.
    _isUnread = true;
  }
}

Preferences::~Preferences() {
  if (_hasNews) Flush();
}

std::string Preferences::Text(std::string_view key, std::string_view otherwise) const {
  const Json* value = _values.Find(key);
  const auto* text = value ? value->Get<std::string>() : nullptr;
  return text ? *text : std::string(otherwise);
}

int Preferences::Integer(std::string_view key, int otherwise) const {
  const Json* value = _values.Find(key);
  const auto* number = value ? value->Get<std::int64_t>() : nullptr;
  // A stored 3000000000 does not fit an int and gives `otherwise`, not a cut-off number.
  return number && std::in_range<int>(*number) ? static_cast<int>(*number) : otherwise;
}

void Preferences::Set(std::string_view key, Json value) {
  _values[key] = std::move(value);
  _changed = _hasNews = true;
}

void Preferences::Delete(std::string_view key) {
  if (_values.erase(key)) _changed = _hasNews = true;
}

void Preferences::Flush() {
  // `_changed` is not cleared, so a Flush after a failed write queues the content again.
  if (!_changed || _isUnread) return;
  _hasNews = false;
  Json::Members members(_values.begin(), _values.end());
  FileWriter::Get().Write(File(), Json(std::move(members)).Write(true));
}

void Preferences::OnPaused(bool paused) {
  if (paused) Flush();
}

}  // namespace Engine
