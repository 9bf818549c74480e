/*
 * Binds the services of the trivia event and the prize wheels in the container, and later resolves
 * three of them. The installer also binds itself as an IInitializable, which is the role
 * Initialize() belongs to.
 */
#include "game/trivia/trivia_manager_installer.h"

#include "framework/core/container/container_extensions.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"
#include "game/features/prizewheel/spinning_wheel_tracking_manager.h"
#include "game/model/player/spinning_wheel_player_model.h"
#include "game/trivia/progress/trivia_bucket_manager.h"
#include "game/trivia/progress/trivia_tracking_manager.h"
#include "game/trivia/trivia_manager.h"

namespace Zelkin {

using Veltrane::Bind;

void TriviaManagerInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  Bind<Veltrane::IInitializable>(container).ToInstance(this);
  // The wheel's two managers are bound under their interfaces, the other services under their own
  // classes. Code that resolves one has to ask for the same type.
  Bind<ISpinningWheelTrackingManager>(container).ToSingle<SpinningWheelTrackingManager>();
  Bind<ISpinningWheelManager>(container).ToSingle<SpinningWheelManager>();
  Bind<SpinningWheelPlayerModel>(container).ToSingle<SpinningWheelPlayerModel>();
  Bind<TriviaManager>(container).ToSingle<TriviaManager>();
  Bind<TriviaBucketManager>(container).ToSingle<TriviaBucketManager>();
  Bind<TriviaTrackingManager>(container).ToSingle<TriviaTrackingManager>();
}

void TriviaManagerInstaller::Initialize(Veltrane::IResolutionContainer& container) {
  Veltrane::Resolve<TriviaBucketManager>(container);
  Veltrane::Resolve<TriviaTrackingManager>(container);
  Veltrane::Resolve<ISpinningWheelManager>(container);
}

}  // namespace Zelkin
