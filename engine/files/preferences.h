#pragma once

#include <string>
#include <string_view>

#include "engine/object/json.h"
#include "engine/object/object.h"
#include "engine/object/ordered_map.h"

namespace Engine {

/// A persistent key-value store for small values, in a file that only the player can read. Saved on Flush, on going to
/// the background and at exit.
class Preferences : public Object {
 public:
  static constexpr const char* FileName = "preferences.json";

  Preferences();
  ~Preferences() override;
  static Preferences& Get();

  bool Has(std::string_view key) const { return _values.contains(key); }
  std::string Text(std::string_view key, std::string_view otherwise = "") const;
  int Integer(std::string_view key, int otherwise = 0) const;

  void SetText(std::string_view key, std::string_view value) { Set(key, Json(std::string(value))); }
  void SetInteger(std::string_view key, int value) { Set(key, Json(value)); }
  void Delete(std::string_view key);

  /// Has changes written to disk. A failure is logged, and the next flush tries again.
  void Flush();

 private:
  void Set(std::string_view key, Json value);
  void OnPaused(bool paused);

  OrderedMap<std::string, Json> _values;
  bool _changed = false;   // since the start: the writer skips what the file already holds
  bool _hasNews = false;   // since the last flush
  bool _isUnread = false;  // the file may be good, so nothing takes its place
};

}  // namespace Engine
