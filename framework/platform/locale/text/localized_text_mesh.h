#pragma once

#include "framework/platform/locale/text/localized_text_base.h"

namespace Engine {
class Label;
}

namespace Veltrane {

/// Translates the text on its object. Templates call it "key":
///
///   "/Title": { "Text": { "style": "title" }, "key": "settings_title" }
///   "/Ok": { "use": "ui/button", "/Face/Label.key": "button_ok" }
///   "/Score": { "Text": { "style": "number" }, "key": {} }   // filled by code
class LocalizedTextMesh : public LocalizedTextBase {
 public:
  static void Describe(Engine::TypeBuilder<LocalizedTextMesh>& type);

  Engine::Label& Label() const;
  const std::string& Text() const override;
  void SetText(std::string text) override;

 private:
  mutable Engine::Ref<Engine::Label> _label;
};

}  // namespace Veltrane
