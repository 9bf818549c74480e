/*
 * Looks up configuration values by string key, with separate entry points for strings, integers,
 * floats and booleans. GetDefaultInt, GetDefaultFloat and GetDefaultBool delegate to the plain
 * getter with 0 or false as the fallback, so their result alone does not tell a missing key from a
 * stored 0 or false.
 */
#pragma once

#include <optional>
#include <string>

namespace Veltrane {

/// Default values by key, one table per type. Only defaults are stored: the plain setters are no-op hooks for
/// development tools.
class RuntimeSettings {
 public:
  static std::string GetString(const std::string& key, const std::string& otherwise);
  // The optional keeps a key without a default apart from one whose default is an empty string.
  static std::optional<std::string> GetDefaultString(const std::string& key);
  static void SetDefaultString(const std::string& key, const std::string& value);
  static void SetString(const std::string&, const std::string&) {}

  static int GetInt(const std::string& key, int otherwise);
  static int GetDefaultInt(const std::string& key) { return GetInt(key, 0); }
  static void SetDefaultInt(const std::string& key, int value);
  static void SetInt(const std::string&, int) {}

  static float GetFloat(const std::string& key, float otherwise);
  static float GetDefaultFloat(const std::string& key) { return GetFloat(key, 0); }
  static void SetDefaultFloat(const std::string& key, float value);
  static void SetFloat(const std::string&, float) {}

  static bool GetBool(const std::string& key, bool otherwise);
  static bool GetDefaultBool(const std::string& key) { return GetBool(key, false); }
  static void SetDefaultBool(const std::string& key, bool value);
  static void SetBool(const std::string&, bool) {}
};

}  // namespace Veltrane
