#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/consent/tracking/ad_tracking_service.h"
#include "framework/backend/consent/tracking/ad_tracking_service_delegate.h"
#include "tests/support/framework/backend_test.h"

namespace Veltrane {
namespace {

/// A platform's consent whose player agrees at once.
struct ReadyConsent final : BaseAdTrackingConsent {
  static void Describe(Engine::TypeBuilder<ReadyConsent>&) {}
  StatusType Status() const override { return StatusType::Authorized; }
  Engine::Task<> Request(Engine::CancellationToken) override {
    NotifyListeners(Status());
    return Engine::Task<>::FromResult();
  }
};

struct NoExplanation final : Engine::Object, IAdTrackingServiceDelegate {
  static void Describe(Engine::TypeBuilder<NoExplanation>&) {}
  Engine::Task<bool> ShowExplanation(ExplanationData, Engine::CancellationToken) override { co_return true; }
};

struct ConsentCounter final : Engine::Object, IAdTrackingConsentListener {
  static void Describe(Engine::TypeBuilder<ConsentCounter>&) {}
  void OnAdTrackingUpdated(StatusType) override { ++Count; }
  int Count = 0;
};

using ConsentTest = Testing::BackendTest;

TEST_F(ConsentTest, ThePlayerIsAskedOnceWhenTheLoginSaysAndListenersHearTheAnswer) {
  const auto answers = std::make_shared<ConsentCounter>();
  Bindings = [answers](IBindingContainer& container) {
    constexpr int kOverTheEmptyOne = 2;
    Bind<IAdTrackingConsent>(container, {}, kOverTheEmptyOne).ToSingle<ReadyConsent>();
    Bind<IAdTrackingServiceDelegate>(container).ToSingle<NoExplanation>();
    Bind<IAdTrackingConsentListener>(container).ToInstance(answers);
  };
  Start(R"({"adTrackingService": {}})");

  const struct {
    std::string Display;
    bool IsNewUser;
    int AfterLoading, AfterTutorial;
  } table[] = {{"game_loaded", true, 1, 1},
               {"main_tutorial", true, 0, 1},
               {"main_tutorial", false, 1, 1},
               {"", false, 0, 0},
               {"on_request", false, 0, 0}};
  for (const auto& row : table) {
    Server.OnLogin([row](Rpc::User_Login_Response& response) {
      auto& data = *response.mutable_generic_data();
      data.mutable_user()->set_is_ngu(row.IsNewUser);
      data.mutable_terms_of_service()->mutable_data()->mutable_ad_tracking_consent()->set_display(row.Display);
    });
    answers->Count = 0;
    ASSERT_EQ(LogIn(), "");
    EXPECT_EQ(answers->Count, row.AfterLoading) << row.Display;
    AppEvents().TriggerMainTutorialFinished();
    AppEvents().TriggerMainTutorialFinished();
    EXPECT_EQ(answers->Count, row.AfterTutorial) << row.Display;
  }
}

}  // namespace
}  // namespace Veltrane
