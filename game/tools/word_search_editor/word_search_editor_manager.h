#pragma once

#include <string>
#include <vector>

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"
#include "game/tools/word_search_editor/editor_layout.h"

namespace Zelkin::WordSearch {

/// A cell of the editor's board, or a letter of the floating word; the template "editor/cell".
class LetterScript final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<LetterScript>& type) {
    type.Base<Engine::UiComponent>()
        .Field("textLetter", &LetterScript::TextLetter)
        .Field("sprite", &LetterScript::Sprite);
  }

  Engine::Ref<Engine::Label> TextLetter;
  Engine::Ref<Engine::Image> Sprite;
  Engine::Vec2Int Cell;
};

/// A button that picks its word; the template "editor/word".
class WordScript final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WordScript>& type);

  Engine::Ref<Engine::Label> WordLabel;

  void OnClickWord();
  void OnClickDestroy() { Engine::Destroy(&Host()); }
};

/// Lets a designer lay out a word search with the mouse: `./play --scene word_search_editor`.
///
/// Pick a word, click its first cell and then its last; the right button cancels. The result is one tab-separated row
/// for the level table.
class WordSearchEditorManager final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WordSearchEditorManager>& type);

  /// The one live editor, or null.
  static WordSearchEditorManager* Instance();

  /// Builds an empty board of the entered size.
  void OnClickGrenate();
  /// Makes a button for each entered word.
  void InputEnd();
  void SelectedWord(const std::string& word);
  /// From now on a click removes the words in a cell.
  void ClearSingle();
  void ClearAll();
  /// Shows the row, and writes it to the log.
  void OnClickGenResult();

 protected:
  void OnAwake() override;
  void OnStart() override;

 private:
  enum class MousePhase { NONE, SELECT_FIRST, SELECT_LAST, CLEAR };

  void OnUpdate() override;
  void ChangeAutoLayout(bool isOn) { _isAutoLayout = isOn; }
  void ChangeReverse(bool isOn) { _isReverse = isOn; }
  void EnterPhase(MousePhase phase);
  void FollowMouse();
  /// Shows the word between its first cell and this one, and places it there on a click.
  void Preview(Engine::Vec2Int lastCell, bool isClicked);

  LetterScript& NewCell(Engine::Transform& parent) const;
  LetterScript& CellAt(Engine::Vec2Int cell) const;
  const LetterScript* CellUnderMouse() const;
  void ShowLetters() const;
  std::vector<std::string> EnteredWords() const;

  Engine::Ref<Engine::InputField> _rowInpus, _colInpus, _inputWordField;
  Engine::Ref<Engine::Label> _resultText;
  Engine::Ref<Engine::GridLayout> _boardParent;
  Engine::Ref<Engine::RectTransform> _floatingWord;
  Engine::Ref<Engine::Transform> _wordScrollParent;
  Engine::Ref<LetterScript> _cellPrefab;
  Engine::Ref<WordScript> _wordPrefab;
  Engine::Ref<Engine::Image> _clearButtonImg;
  Engine::Ref<Engine::SceneObject> _clearIndicator;
  Engine::Ref<Engine::Toggle> _autoLayoutToggle, _reverseToggle;

  EditorLayout _layout;
  std::vector<Engine::Ref<LetterScript>> _cells;  // column by column
  std::vector<Engine::Ref<LetterScript>> _floatingLetters;
  MousePhase _mousePhase = MousePhase::NONE;
  std::string _currentString;
  Engine::Vec2Int _firstCell;
  bool _isAutoLayout = true, _isReverse = true;
};

}  // namespace Zelkin::WordSearch
