/*
 * Keeps a cell's letter, position and filler flag, which have no setter, beside a display state
 * that changes during play. The On... methods change that state through one private setter, which
 * stores it and then raises the event, so a listener that asks for the state already sees the new
 * one. ToRawData puts all of it into record form.
 */
#pragma once

#include "engine/math/vec2_int.h"
#include "engine/object/event.h"
#include "game/model/wordsearch/wsr_level_progress_data_model.h"

namespace Zelkin::WordSearch {

// The numbers go into the record through ToRawData, so an existing one must keep its meaning.
enum class TileDisplayType { NORMAL = 0, HINTED = 1, HIDDEN = 2, CLEARED = 3 };

/// One cell of the grid.
class BoardTileModel {
 public:
  BoardTileModel(char16_t character, Engine::Vec2Int position, bool isFakeTile,
                 TileDisplayType displayType = TileDisplayType::NORMAL)
      : _character(character), _position(position), _isFakeTile(isFakeTile), _displayType(displayType) {}

  Engine::Event<> OnDisplayTypeChanged;

  Engine::Vec2Int Position() const { return _position; }
  /// A filler letter, part of no word.
  bool IsFakeTile() const { return _isFakeTile; }
  TileDisplayType DisplayType() const { return _displayType; }
  char16_t GetCharacter(bool revealHiddenChar) const {
    // Only HIDDEN masks the letter; PuzzleBoard::Reads passes true to compare the real one.
    return _displayType == TileDisplayType::HIDDEN && !revealHiddenChar ? u'?' : _character;
  }

  void OnHinted() { Display(TileDisplayType::HINTED); }
  void OnHidden() { Display(TileDisplayType::HIDDEN); }
  void OnCleared() { Display(TileDisplayType::CLEARED); }
  void OnWordFound() { Display(TileDisplayType::NORMAL); }

  BoardTileDataModel ToRawData() const {
    return {_character, _position.X, _position.Y, _isFakeTile, static_cast<int>(_displayType)};
  }

 private:
  // Raises even if the state stays the same.
  void Display(TileDisplayType displayType) {
    _displayType = displayType;
    OnDisplayTypeChanged.Raise();
  }

  char16_t _character;
  Engine::Vec2Int _position;
  bool _isFakeTile;
  TileDisplayType _displayType;
};

}  // namespace Zelkin::WordSearch
