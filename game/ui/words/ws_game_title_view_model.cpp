#include "game/ui/words/ws_game_title_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Zelkin {

void WSGameTitleViewModel::Describe(Engine::TypeBuilder<WSGameTitleViewModel>& type) {
  type.Base<Component>()
      .Field("title", &WSGameTitleViewModel::_title)
      .Field("flyDuration", &WSGameTitleViewModel::TITLE_FLY_DURATION);
}

void WSGameTitleViewModel::SetTitle(const std::string& text) {
  _title->SetTextKey(text, text);
}

void WSGameTitleViewModel::SetTitle(const std::string& text, bool isAnimate, Engine::Action callback) {
  SetTitle(text);
  animationCallback = callback;
  if (!isAnimate) return callback();
  StartCoroutine(TransitionIn(false));
}

void WSGameTitleViewModel::SetTitleText(const std::string& text) {
  _title->SetTextValue(text);
}

void WSGameTitleViewModel::TransitionInWithoutFadeOut(Engine::Action callback) {
  animationCallback = std::move(callback);
  StartCoroutine(TransitionIn(true));
}

void WSGameTitleViewModel::TransitionOut() {
  Engine::FadeTo(_title->Label(), 0, 0.5f);
}

void WSGameTitleViewModel::FadeIn(float animTime, float delay) {
  _title->Label().SetAlpha(0);
  const bool isDefault = animTime == 0;
  Engine::FadeTo(_title->Label(), 1, isDefault ? TITLE_FLY_DURATION : animTime).SetDelay(isDefault ? 0 : delay);
}

Engine::Routine WSGameTitleViewModel::TransitionIn(bool endsVisible) {
  Engine::Label& label = _title->Label();
  Engine::RectTransform& rect = label.RectTransform();
  const Engine::Vec2 anchorMin = rect.AnchorMin(), anchorMax = rect.AnchorMax();
  const Engine::Vec2 size = rect.SizeDelta(), position = rect.AnchoredPosition();

  rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rect.SetSizeDelta({800, 800});
  rect.SetPosition({0, 0, rect.Position().Z});
  Engine::FadeTo(label, 1, 0.5f);
  co_yield Engine::Routine::Seconds{2};

  const Engine::Tween leaving = Engine::Sequence()
                                    .Append(Engine::FadeTo(label, 0, TITLE_FLY_DURATION))
                                    .Join(Engine::LocalMoveYTo(rect, rect.LocalPosition().Y - 50, TITLE_FLY_DURATION));
  co_yield Engine::Routine::Seconds{TITLE_FLY_DURATION};
  leaving.Complete();  // it must not move the label once that is back

  rect.SetAnchors(anchorMin, anchorMax);
  rect.SetSizeDelta(size);
  rect.SetAnchoredPosition(position);
  if (endsVisible) Engine::FadeTo(label, 1, TITLE_FLY_DURATION);
  Engine::Action{animationCallback}();
}

}  // namespace Zelkin
