/*
 * Joins the debug lines into one text and puts it in a label, from awake until destruction.
 */
#include "framework/core/debug/login_debug_info_ui.h"

namespace Veltrane {

void LoginDebugInfoUI::Describe(Engine::TypeBuilder<LoginDebugInfoUI>& type) {
  type.Base<Engine::Component>()
      .Field("debugLabel", &LoginDebugInfoUI::_debugLabel)
      .Optional(&LoginDebugInfoUI::_loginDebugInfo);
}

void LoginDebugInfoUI::OnAwake() {
  // The dependency is optional; without it nothing is subscribed and the label keeps its text.
  if (!_loginDebugInfo) return;
  _loginDebugInfo->AddDebugInfosChanged(Engine::Method<&LoginDebugInfoUI::UpdateDebugInfo>(this));
}

void LoginDebugInfoUI::OnDestroy() {
  if (!_loginDebugInfo) return;
  _loginDebugInfo->RemoveDebugInfosChanged(Engine::Method<&LoginDebugInfoUI::UpdateDebugInfo>(this));
}

void LoginDebugInfoUI::UpdateDebugInfo(const ILoginDebugInfo::Lines& lines) {
  std::string text;
  for (const auto& line : lines) {
    // An empty optional is a hidden topic and adds no blank line: "a", null, "b" gives "a\nb\n".
    if (line) text += *line + "\n";
  }
  _debugLabel->SetText(std::move(text));
}

}  // namespace Veltrane
