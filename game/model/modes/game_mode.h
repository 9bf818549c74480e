#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Veltrane {
class AttrDic;
class CurrencySetReward;
}  // namespace Veltrane

namespace Zelkin {

/// What a mode decides of the boards and words that are played in it.
struct BoardTraits {
  int ShortestWord = 2;                    // in letters
  bool NumbersClues = false;               // on the first tile of each word
  std::vector<const char*> WordTutorials;  // they teach to spell the first words, one after another
};

/// A way to play: it knows its levels and the player's place in them, and opens its screen.
class IGameMode {
 public:
  virtual ~IGameMode() = default;

  /// Reads the mode's levels from the document's "config" into GameConfig.
  virtual void Parse(const Veltrane::AttrDic& config) = 0;
  /// The next level to play, counted from 1.
  virtual int CurrentLevel() const = 0;
  virtual int MaxLevel() const = 0;
  /// The last level is never played: reaching it means that more are to come.
  virtual bool NoMoreLevels() const { return CurrentLevel() >= MaxLevel(); }
  /// Replaces the current screen with the mode's.
  virtual void StartMode() = 0;
  virtual BoardTraits Traits() const { return {}; }

  /// What winning a level pays, in its first variant; may be null or empty.
  virtual std::shared_ptr<Veltrane::CurrencySetReward> RewardOf(int /*level*/) const { return nullptr; }
  /// After a win: the player's next level is the one behind it, and starts fresh.
  virtual void LevelUp(int wonLevel) = 0;
  /// A chapter ends with a level that pays. In a mode without chapters the two queries answer -1.
  virtual bool HasChapters() const { return true; }
  /// -1 without levels.
  virtual int GetChapterStartLevel(int currentLevel) const = 0;
  /// -1 when no level from here on pays.
  virtual int GetChapterEndLevel(int currentLevel) const = 0;

  /// For developers: sets the player's level and drops the level in progress.
  virtual void CheatJumpLevel(int level) = 0;
  /// A word of the level in progress that the player has yet to find, for a reminder.
  virtual std::optional<std::string> NotificationHintWord() const = 0;
};

}  // namespace Zelkin
