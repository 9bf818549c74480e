#pragma once

#include <string>

#include "engine/scene/designer_event.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/selectable.h"

namespace Engine {

/// A line of text that the player types.
///
///   "InputField": { "label": "@Text", "placeholder": "@Hint", "caret": "@Text/Caret", "characterLimit": 15,
///                   "endEdit": "@/NamePopup.OnNameChanged" }
///
/// It is edited while it is selected, after a tap or Focus. Editing ends with Return, or with a press anywhere else
/// (before the click that may follow).
class InputField : public Selectable,
                   public IPointerClickHandler,
                   public IUpdateSelectedHandler,
                   public IDeselectHandler {
 public:
  static void Describe(TypeBuilder<InputField>& type);

  const std::string& Text() const { return _text; }
  /// Truncates to the limit. Raises ValueChanged if the text changes.
  void SetText(const std::string& text);
  /// In UTF-16 units; 0 is no limit.
  int CharacterLimit() const { return _characterLimit; }

  void Focus();
  bool IsFocused() const { return _isFocused; }

  DesignerEvent<const std::string&> ValueChanged;
  DesignerEvent<const std::string&> EndEdit;

  void OnPointerClick(PointerData& event) override;
  void OnUpdateSelected(EventData& event) override;
  void OnSelect(EventData& event) override;
  void OnDeselect(EventData& event) override;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Insert(std::string_view typed);
  void Edit(std::string_view key);
  void End();
  void Refresh();
  std::u16string Limited(std::u16string text) const;

  std::string _text;
  int _characterLimit = 0;
  Ref<Label> _label;
  Ref<Engine::Graphic> _placeholder, _caret;

  std::size_t _caretAt = 0;  // in UTF-16 units
  std::string _textBefore;   // restored by Escape
  bool _isFocused = false;
  double _blinkFrom = 0;
};

}  // namespace Engine
