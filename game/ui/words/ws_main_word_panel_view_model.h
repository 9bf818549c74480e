#pragma once

#include <string>
#include <vector>

#include "game/model/wordstack/ws_level_progress_data_model.h"
#include "game/ui/words/ws_main_word_item_view_model.h"

namespace Zelkin {

class WSGameTitleViewModel;

/// A level's words in rows that wrap; the template "stacks/word_panel". They shrink until they fit its rectangle.
class WSMainWordPanelViewModel final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WSMainWordPanelViewModel>& type);

  /// `onFinishWordAnimation` runs whenever the tiles of a found word have landed.
  void Init(const std::vector<std::string>& words, const std::vector<std::string>& foundWords,
            const WSBoltWords& boltWords, const Engine::Action& onFinishWordAnimation);
  void CleanUp();
  const std::vector<Engine::Ref<WSMainWordItemViewModel>>& Items() const { return _mainWordItemViewModels; }

  void RevealThisWord(const std::string& word, const std::vector<Engine::Ref<FlyingTile>>& destroyedLetters);
  /// The letters fly from a place in the world to their slots.
  void HighlightThisWord(const WSBoltWords& boltWords, Engine::Vec3 startPosition);
  void GlowAllWords();
  void AllWordsTrailFlyToTarget(Engine::Vec3 target, float time);
  void TransitionIn(float delay);
  void TransitionOut();

 private:
  Engine::Ref<Veltrane::FlexibleGrid> _flexibleGrid;
  Engine::Ref<WSMainWordItemViewModel> _itemTemplate;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;  // may be null, as may the title
  Engine::Ref<WSGameTitleViewModel> _gameTitle;
  std::vector<Engine::Ref<WSMainWordItemViewModel>> _mainWordItemViewModels;
};

}  // namespace Zelkin
