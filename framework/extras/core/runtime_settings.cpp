/*
 * Keeps named settings in memory, in a separate map for each value type, so the same key can hold
 * an int and a string side by side. The maps are reached through the current loop on each call.
 * Getters with a fallback return it only when no value was set under the key.
 */
#include "framework/extras/core/runtime_settings.h"

#include "engine/frame/loop.h"

namespace Veltrane {

namespace {

template <class T>
struct Defaults : Engine::Object {
  static Defaults& Get() { return Engine::Loop::Current().Part<Defaults>(); }
  std::optional<T> Find(const std::string& key) const {
    const auto found = Values.find(key);
    return found == Values.end() ? std::nullopt : std::optional(found->second);
  }
  std::unordered_map<std::string, T> Values;
};

}  // namespace

std::string RuntimeSettings::GetString(const std::string& key, const std::string& otherwise) {
  return GetDefaultString(key).value_or(otherwise);
}
// Unlike GetString, this tells a key that was not set from one set to an empty text.
std::optional<std::string> RuntimeSettings::GetDefaultString(const std::string& key) {
  return Defaults<std::string>::Get().Find(key);
}
void RuntimeSettings::SetDefaultString(const std::string& key, const std::string& value) {
  Defaults<std::string>::Get().Values[key] = value;
}

int RuntimeSettings::GetInt(const std::string& key, int otherwise) {
  return Defaults<int>::Get().Find(key).value_or(otherwise);
}
void RuntimeSettings::SetDefaultInt(const std::string& key, int value) {
  Defaults<int>::Get().Values[key] = value;
}

float RuntimeSettings::GetFloat(const std::string& key, float otherwise) {
  return Defaults<float>::Get().Find(key).value_or(otherwise);
}
void RuntimeSettings::SetDefaultFloat(const std::string& key, float value) {
  Defaults<float>::Get().Values[key] = value;
}

bool RuntimeSettings::GetBool(const std::string& key, bool otherwise) {
  // A stored false is still a value, so it wins over a fallback of true.
  return Defaults<bool>::Get().Find(key).value_or(otherwise);
}
void RuntimeSettings::SetDefaultBool(const std::string& key, bool value) {
  Defaults<bool>::Get().Values[key] = value;
}

}  // namespace Veltrane
