#include <set>

#include "framework/backend/crash/contracts.h"
#include "framework/backend/linking/providers/apple_sign_in.h"
#include "framework/backend/linking/providers/game_center.h"
#include "framework/backend/linking/providers/google.h"
#include "framework/backend/login/contracts.h"
#include "framework/backend/login/game_data_contracts.h"
#include "framework/backend/push/empty_pellor_notification_service.h"
#include "framework/core/appevents/app_event_listeners.h"
#include "framework/core/debug/debug_preferences.h"
#include "framework/core/services/services.h"
#include "framework/economy/operations/generic_transaction_handler.h"
#include "framework/economy/tracking/currency_operation_observer.h"
#include "framework/marketing/ads/tracking/ads_tracker.h"
#include "framework/marketing/deeplink/contracts.h"
#include "framework/marketing/tracking/marketing_tracker.h"
#include "framework/platform/hardware/enjin/empty_native_utils.h"
#include "framework/platform/hardware/enjin/enjin_app_info.h"
#include "framework/platform/notifications/notification_services.h"
#include "framework/social/friends/empty_friends_service.h"
#include "framework/social/leaderboards/leaderboard_service.h"
#include "framework/util/update/updateable.h"
#include "framework/vendors/analytics/firebase_analytics.h"
#include "framework/vendors/crashlytics/contracts.h"
#include "tests/support/game/game_test.h"

namespace Veltrane {
namespace {

using GameServicesTest = Testing::GameTest;

// Is never bound, so a listener that requires it cannot be built.
struct Nobody {
  virtual ~Nobody() = default;
};
struct LostListener final : Engine::Object, IGameWasLoadedListener {
  // Declares the field as required. The container must therefore report the missing dependency
  // with both names, and the test expects exactly that one problem, which proves that such a
  // failure is not passed over in silence.
  static void Describe(Engine::TypeBuilder<LostListener>& type) { type.Required(&LostListener::_needed); }
  int GameWasLoadedPriority() const override { return 0; }
  void OnGameWasLoaded() override {}
  Nobody* _needed = nullptr;
};

/// Binds services that nobody asks for, once all installers have run.
struct MereListeners final : Engine::Object, IDependencyPhaseListener, IInitializable {
  void StartPhase(InstallationPhase phase) override {
    DependencyContainer& container = Services::Get().Container();
    // In this phase the probe binds itself as an initializable and adds the listener that cannot
    // be built. The long list waits for the initialization phase and is skipped once Initialize
    // has run, so that names already crossed off are not put back.
    if (phase == InstallationPhase::Override) {
      Bind<IInitializable>(container).ToInstance(this);
      Bind<IGameWasLoadedListener>(container).ToSingle<LostListener>();
    }
    if (phase != InstallationPhase::Initialization || IsReady) return;
    Add<IAfterGameWasLoadedListener, IApplicationQuitListener, IWillGoBackgroundListener, IGameWasLoadedListener,
        IGameWillRestartListener, IMainTutorialFinishedListener, IReceivedAppSourceListener,
        IReceivedMemoryWarningListener, IWasOnBackgroundListener, IUpdateable, IDeltaUpdateable<>,
        IDeltaUpdateable<int>, IGameDataLoadComponent, IAdsTracker, IMarketingTracker, IDeepLinkHandler,
        ICurrencyListener, ILoginErrorListener, ITypeTransactionListener<GenericTransaction>>();
  }
  void EndPhase() override {}
  // Marks the point from which services may be asked for. A request for one of the kinds before it
  // fails the expectation in Add.
  void Initialize(IResolutionContainer&) override { IsReady = true; }  // the first of all

  // The first fold enters the names of all kinds, the second binds a method for each. When the
  // game resolves a kind, the method removes its name and returns an empty pointer, so the callers
  // also have to cope with a listener that is null.
  template <class... Kinds>
  void Add() {
    (Missing.insert(Engine::NameOf<Kinds>()), ...);
    (Bind<Kinds>(Services::Get().Container()).ToMethod([this] {
      EXPECT_TRUE(IsReady) << Engine::NameOf<Kinds>() << " would bring in others that are not installed yet";
      Missing.erase(Engine::NameOf<Kinds>());
      return std::shared_ptr<Kinds>();
    }),
     ...);
  }
  std::set<std::string> Missing;
  bool IsReady = false;
};

TEST_F(GameServicesTest, AServiceThatOnlyListensIsCreatedOrNamed) {
  // The container gets a bare pointer, so this shared one keeps the probe alive while the game
  // runs and lets the test read the result afterwards.
  const auto listeners = std::make_shared<MereListeners>();
  BeforeStart = [&] {
    Services::SetInstance(std::make_shared<Services>());
    Services::Get().Container().AddPhaseListener(listeners.get());
  };
  Load();
  // Compared with an empty set instead of asking for emptiness, so a failure prints the names of
  // the kinds left over.
  EXPECT_EQ(listeners->Missing, std::set<std::string>());
  EXPECT_EQ(TakeProblems(),
            std::vector<std::string>{"MissingDependencyException: Missing dependency Veltrane.Nobody for "
                                     "Veltrane.LostListener"});
}

/// Binds another in its place, as a platform's installer does; the game may have one of its own before that.
template <class Kind, class StandIn>
void Replace() {
  DependencyContainer& container = Services::Get().Container();
  Bind<Kind>(container).ToMethod([] { return std::shared_ptr<Kind>(); });
  const Kind* service = Resolve<Kind>(container);
  EXPECT_FALSE(service && typeid(*service) == typeid(StandIn)) << Engine::NameOf<StandIn>();
}

TEST_F(GameServicesTest, APlatformsOwnServiceTakesThePlaceOfTheEmptyOne) {
  Start();
  Replace<IGameCenter, EmptyGameCenter>();
  Replace<IGoogle, EmptyGoogle>();
  Replace<IAppleSignIn, EmptyAppleSignIn>();
  Replace<INotificationServicesInternal, EmptyNotificationServices>();
  Replace<IFirebaseAnalytics, EmptyFirebaseAnalytics>();
  Replace<IDebugPreferences, DebugPreferencesEmpty>();
  Replace<IFirebaseCrashlytics, EmptyFirebaseCrashlytics>();
  Replace<ICrashReporter, EmptyCrashReporter>();
  Replace<IPellorNotificationService, EmptyPellorNotificationService>();
  Replace<IFriendsService, EmptyFriendsService>();
  Replace<ILeaderboardService, EmptyLeaderboardService>();
  Replace<INativeUtils, EmptyNativeUtils>();
  Replace<IAppInfo, EnjinAppInfo>();
}

}  // namespace
}  // namespace Veltrane
