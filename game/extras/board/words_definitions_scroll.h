#pragma once

#include "engine/ui/widgets/recycling_list.h"
#include "game/model/words/word_data.h"

namespace Engine {
class Label;
}

namespace Zelkin {

/// A word over its definition, whose escapes (\n, \t, \u00e9) become characters.
class WordDefinitionCellView final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WordDefinitionCellView>& type);
  void UpdateView(const DictionaryWordData& data);

 private:
  Engine::Ref<Engine::Label> _wordLabel, _definitionLabel;
};

/// Words and their definitions, one a page. Its item template carries a WordDefinitionCellView.
class WordsDefinitionsScroll final : public Engine::RecyclingList {
 public:
  static void Describe(Engine::TypeBuilder<WordsDefinitionsScroll>& type);

  /// Fill it before the list starts.
  std::vector<DictionaryWordData> WordsDefinitions;
  /// After each call, and after a swipe to another page, once the page has come to rest.
  Engine::Event<int> OnPageChanged;

  void NextPage() { ChangePage(_currentPageIndex + 1); }
  void PreviousPage() { ChangePage(_currentPageIndex - 1); }
  void ChangePage(int destinyPage);

 protected:
  void OnStart() override;
  void OnLateUpdate() override;
  void UpdateItem(Engine::ListItem& item) override;

 private:
  void SetPage(int page);

  int _currentPageIndex = 0;
};

}  // namespace Zelkin
