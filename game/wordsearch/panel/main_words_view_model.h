#pragma once

#include <string>
#include <vector>

#include "game/wordsearch/panel/word_view_model.h"

namespace Engine {
class CanvasGroup;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin::WordSearch {

class BaseGamePlayModel;

/// The panel under the board: the level's subject, and its words in rows that wrap.
class MainWordsViewModel final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<MainWordsViewModel>& type);

  /// Lists the words of a level and lets the panel enter.
  void Init(const BaseGamePlayModel& gamePlayModel);
  Engine::Routine TransitionOut();
  void OnFingerReleasedEvent(const std::string& word, ConnectActionStatus status, const TileViews& tiles);

  void OnResized() override { _grid->Init(); }

 private:
  Engine::Routine TransitionIn();

  Engine::Ref<Veltrane::FlexibleGrid> _grid;
  Engine::Ref<Engine::CanvasGroup> _wrapperCanvasGroup;
  Engine::Ref<Veltrane::LocalizedTextMesh> _title;
  Engine::Ref<WordViewModel> _wordViewModelPrefab;
  float _backgroundInDuration = 0.2f;
  std::vector<Engine::Ref<WordViewModel>> _wordViewModels;  // the next level reuses them
};

}  // namespace Zelkin::WordSearch
