/*
 * Fills a paged list with words and their definitions and tells listeners which page has come to
 * rest. OnStart sizes the list from WordsDefinitions, and UpdateItem hands a cell the entry of its
 * index. SetPage alone records the page and raises the event; it is reached from the end of a
 * scroll that ChangePage began, or from OnLateUpdate after a swipe.
 */
#include "game/extras/board/words_definitions_scroll.h"

#include <charconv>

#include "engine/ui/graphics/label.h"

namespace Zelkin {

namespace {

std::string Unescape(std::string_view escaped) {
  const std::u16string text = Engine::ToUtf16(escaped);
  std::u16string plain;
  for (std::size_t at = 0; at < text.size(); ++at) {
    // A backslash at the very end has nothing to escape and is kept.
    if (text[at] != u'\\' || at + 1 == text.size()) {
      plain += text[at];
      continue;
    }
    const char16_t code = text[++at];
    const std::string digits = Engine::ToUtf8(text.substr(at + 1, 4));
    std::uint16_t unit = 0;
    if (code == u'u' &&
        std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16).ptr - digits.data() == 4) {
      plain += static_cast<char16_t>(unit);
      at += 4;
    } else {
      plain += code == u'n' ? u'\n' : code == u't' ? u'\t' : code;
    }
  }
  return Engine::ToUtf8(plain);
}

}  // namespace

void WordDefinitionCellView::Describe(Engine::TypeBuilder<WordDefinitionCellView>& type) {
  type.Base<Component>()
      .Field("wordLabel", &WordDefinitionCellView::_wordLabel)
      .Field("definitionLabel", &WordDefinitionCellView::_definitionLabel);
}

void WordDefinitionCellView::UpdateView(const DictionaryWordData& data) {
  _wordLabel->SetText(data.Word);
  _definitionLabel->SetText(Unescape(data.Definition));
}

void WordsDefinitionsScroll::Describe(Engine::TypeBuilder<WordsDefinitionsScroll>& type) {
  type.Base<RecyclingList>()
      .Operation("NextPage", &WordsDefinitionsScroll::NextPage)
      .Operation("PreviousPage", &WordsDefinitionsScroll::PreviousPage);
}

void WordsDefinitionsScroll::OnStart() {
  RecyclingList::OnStart();
  Reset(static_cast<int>(WordsDefinitions.size()));
}

void WordsDefinitionsScroll::UpdateItem(Engine::ListItem& item) {
  item.Root().Need<WordDefinitionCellView>().UpdateView(WordsDefinitions.at(item.Index()));
}

void WordsDefinitionsScroll::ChangePage(int destinyPage) {
  // At either end NextPage and PreviousPage therefore do nothing and raise no event.
  if (destinyPage < 0 || destinyPage >= Count()) return;
  SmoothScrollTo(destinyPage, 0.2f, 0, 0, {}, Engine::Tied(this, [this, destinyPage] { SetPage(destinyPage); }));
}

void WordsDefinitionsScroll::OnLateUpdate() {
  RecyclingList::OnLateUpdate();
  // During a swipe two pages are visible, so the page changes only when one is left; comparing
  // indices keeps the event from repeating each frame.
  if (VisibleCount() == 1 && Visible()[0]->Index() != _currentPageIndex) SetPage(Visible()[0]->Index());
}

void WordsDefinitionsScroll::SetPage(int page) {
  _currentPageIndex = page;
  OnPageChanged.Raise(page);
}

}  // namespace Zelkin
