#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/callback.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Tags under which each kind of IAlertView is bound; without a tag callers get the one that the installer chose.
struct AlertViewServiceTags {
  static constexpr const char* Enjin = "enjin";
  static constexpr const char* Native = "native";
};

/// What an alert shows. An empty text is left out.
struct IAlertViewData {
  std::string Message;
  std::string Title;
  std::string Signature;  // small print, such as an error code
  std::vector<std::string> Buttons;
  bool Input = false;  // has a field to type into
};

/// A modal message with buttons. The bound one is a prototype:
///
///   const auto alert = _alertView->Clone();
///   alert->Title = "No connection";
///   alert->Buttons = {"Retry", "Support"};
///   alert->Show(Method<&Loader::OnAnswer>(this));
///
/// A view stays alive while it shows; keep it only to read its input or to dispose it, which hides it.
class IAlertView : public IAlertViewData, public virtual IDisposable {
 public:
  /// Gets the index of the pressed button in Buttons.
  using ResultDelegate = Engine::Callback<void(int)>;

  /// What was typed; null without an input field.
  virtual std::optional<std::string> InputText() const = 0;
  /// Hides what this view showed before, whose callback is then never called.
  virtual void Show(ResultDelegate callback) = 0;
  /// A new view of the same kind, without buttons.
  virtual std::shared_ptr<IAlertView> Clone() const = 0;
};

class AlertViewExtensions {
 public:
  /// All but the buttons.
  static void Copy(IAlertViewData& target, const IAlertViewData& source) {
    target.Message = source.Message;
    target.Title = source.Title;
    target.Signature = source.Signature;
    target.Input = source.Input;
  }
};

}  // namespace Veltrane
