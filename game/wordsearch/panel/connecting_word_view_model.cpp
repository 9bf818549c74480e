/*
 * Fits the bubble to the selected letters and gives it the colour that their line index selects.
 */
#include "game/wordsearch/panel/connecting_word_view_model.h"

#include "game/wordsearch/board/connect_line.h"

namespace Zelkin::WordSearch {

namespace {
constexpr float kBubblePadding = 40;
}

void ConnectingWordViewModel::Describe(Engine::TypeBuilder<ConnectingWordViewModel>& type) {
  type.Base<Engine::Component>()
      .Field("wordText", &ConnectingWordViewModel::_wordText)
      .Field("backgroundImage", &ConnectingWordViewModel::_backgroundImage);
}

void ConnectingWordViewModel::OnUpdateSelectedLetters(const std::string& letters, int wordIndex) {
  _wordText->SetText(Engine::ToUpper(letters));
  // Without letters the old colour stays, as the bubble has no width then.
  if (!letters.empty()) _backgroundImage->Color = ConnectLine::GetConnectingLineColor(wordIndex);
  // Measured after the text is set: letters 160 wide give a bubble of 200.
  const float width = letters.empty() ? 0 : _wordText->PreferredWidth() + kBubblePadding;
  _backgroundImage->RectTransform().SetSize({width, BACKGROUND_HEIGHT});
}

}  // namespace Zelkin::WordSearch
