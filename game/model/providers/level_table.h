#pragma once

#include <memory>

#include "framework/gamedata/config/list_base_config.h"

namespace Zelkin {

class GameConfig;
class WordListLevel;

/// A view of the levels of word search or a word stack. A configuration that is null, or lacks the table, has none.
class LevelTable {
 public:
  static LevelTable Stacks(const GameConfig* config);
  static LevelTable StacksCrossed(const GameConfig* config);
  static LevelTable Search(const GameConfig* config);

  int Count() const { return _rows ? _rows->Count() : 0; }
  /// Levels count from 1; null for one that is not there.
  std::shared_ptr<WordListLevel> Find(int level) const;
  /// The same, with an error in the log when there are no levels at all.
  template <class Row>
  std::shared_ptr<Row> Get(int level) const {
    if (Count() == 0) LogMissing();
    return std::static_pointer_cast<Row>(Find(level));
  }
  void LogMissing() const;

 private:
  LevelTable(const Veltrane::ListBaseConfig<>* rows, const char* error) : _rows(rows), _error(error) {}

  const Veltrane::ListBaseConfig<>* _rows;
  const char* _error;
};

}  // namespace Zelkin
