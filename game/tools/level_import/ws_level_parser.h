#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Zelkin {

class WSLevelModel;

/// Reads a level from its page at a source, or from a line of a level list: number, words as JSON, an empty column and
/// the title, with tabs between. What cannot be read logs an error and leaves no model.
class WSLevelParser {
 public:
  virtual ~WSLevelParser() = default;

  std::shared_ptr<WSLevelModel> LevelModel;

  void Parse(int level, std::string_view webRawData);
  void ParseRSV(int level, std::string_view tsvRawData);

  /// The line of the level list. Null for a model whose id is not "WS_" and a number.
  std::optional<std::string> ParseLevelToJsonString() const { return ParseLevelToJsonString(_level, LevelModel.get()); }
  static std::optional<std::string> ParseLevelToJsonString(int level, const WSLevelModel* levelModel);

  /// Keeps the first of each word.
  void FixDuplicateWords();
  static std::vector<std::string> CheckForDuplicated(const std::vector<std::string>& words);

 protected:
  struct Page {
    std::string Title;
    std::vector<std::string> Words;
  };

  explicit WSLevelParser(const char* idPrefix) : _idPrefix(idPrefix) {}
  virtual std::optional<Page> ReadPage(int level, std::string_view html) const = 0;

 private:
  void SetModel(int level, std::optional<Page> page);

  const char* _idPrefix;
  int _level = 0;
};

class WordStackLevelParser final : public WSLevelParser {
 public:
  WordStackLevelParser() : WSLevelParser("WS_") {}

 private:
  std::optional<Page> ReadPage(int level, std::string_view html) const override;
};

class CresslowLevelParser final : public WSLevelParser {
 public:
  CresslowLevelParser() : WSLevelParser("CL_") {}

 private:
  std::optional<Page> ReadPage(int level, std::string_view html) const override;
};

}  // namespace Zelkin
