/*
 * Waits for two things that can come in either order: a failed file that holds progress, and a
 * loaded game. Each handler sets its flag and calls Show, which acts once both are set. The
 * constructor already listens for failed files, since they can fail before there are services; the
 * events of the app follow in ListenForLoading.
 */
#include "game/program/save_warning.h"

#include <algorithm>

#include "engine/files/file_writer.h"
#include "engine/files/preferences.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/data/storage/saved_games.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/alert/alert_view.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::LocalizeTextKey;
using Veltrane::Services;

SaveWarning::SaveWarning() {
  Engine::FileWriter::Get().Failed += Method<&SaveWarning::OnFileFailed>(this);
}

void SaveWarning::ListenForLoading() {
  auto& events = *Services::Get().Resolve<Veltrane::IAppEvents>();
  events.GameWasLoaded().Add(Method<&SaveWarning::OnGameWasLoaded>(this));
  // After a restart or quit begins, a failure only sets its flag and waits for the next load.
  events.GameWillRestart().Add(Method<&SaveWarning::OnGameEnds>(this));
  events.ApplicationQuit().Add(Method<&SaveWarning::OnGameEnds>(this));
}

void SaveWarning::OnFileFailed(const Engine::Path& file) {
  // All others hold configuration, which can be fetched again.
  const Engine::Path kept[] = {Veltrane::SavedGames::ModelFileName, Veltrane::SyncJournal::FileName,
                               Engine::Preferences::FileName};
  // Once set, the flag stays, whatever file fails later. Only the last part of the path is
  // compared, so the folder does not matter.
  _isDue |= std::ranges::count(kept, file.filename()) > 0;
  Show();
}

void SaveWarning::OnGameWasLoaded() {
  _isLoaded = true;
  Show();
}

void SaveWarning::Show() {
  // The exchange is reached only when both other conditions hold, so a call that comes too early
  // does not use up the one alert.
  if (!_isLoaded || !_isDue || std::exchange(_isShown, true)) return;
  const auto alert = Services::Get().Resolve<Veltrane::IAlertView>()->Clone();
  alert->Title = LocalizeTextKey("launch.not_saved_title").Localize();
  alert->Message = LocalizeTextKey("launch.not_saved_message").Localize();
  alert->Buttons = {LocalizeTextKey("launch.not_saved_button").Localize()};
  alert->Show([](int) {});
}

}  // namespace Zelkin
