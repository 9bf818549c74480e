/*
 * Shows the letters being selected in a bubble that grows and shrinks with them. Selection updates
 * and the empty start both go through Show, which sets the text before measuring it.
 */
#include "game/wordstack/connecting/ws_connecting_word_view_model.h"

#include "engine/ui/graphics/label.h"

namespace Zelkin {

void WSConnectingWordViewModel::Describe(Engine::TypeBuilder<WSConnectingWordViewModel>& type) {
  type.Base<Component>()
      .Field("wordText", &WSConnectingWordViewModel::_wordText)
      .Field("backgroundRectTransform", &WSConnectingWordViewModel::_backgroundRectTransform);
}

void WSConnectingWordViewModel::OnUpdateSelectedLetters(const std::string& letters, ConnectActionStatus,
                                                        const std::string&) {
  Show(letters);
}

void WSConnectingWordViewModel::Show(const std::string& letters) {
  _wordText->SetText(letters);
  // A text 120 wide gives 200 with the padding of 80; no letters give 0, which hides the bubble.
  UpdateBackgroundRect({letters.empty() ? 0 : _wordText->PreferredWidth() + BACKGROUND_PADDING, _backgroundSize.Y});
}

void WSConnectingWordViewModel::UpdateBackgroundRect(Engine::Vec2 size) {
  _backgroundSize = size;
  _backgroundRectTransform->SetSize(size);
  _backgroundRectTransform->Host().SetActive(size.X > 0);
}

}  // namespace Zelkin
