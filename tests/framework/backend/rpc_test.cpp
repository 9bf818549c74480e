/*
 * Exercises the gRPC side of the backend framework: how failures become typed errors, how
 * serializable records mirror protobuf messages, how a server environment is chosen, and how calls
 * travel through interceptors. The call tests share the RpcTest fixture, which binds a recording
 * interceptor and gives the test server echo answers before Start builds the services. A test then
 * calls through the resolved CallInvoker or a client, waits for the task, and compares the failure
 * kind, the hooks heard and the requests the server received. Hooks and requests are taken out
 * after each step, so a later comparison sees just what came since.
 */
#include <map>
#include <set>

#include "QV/Rpc/Pellor/notification_service.pb.h"
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/ping_service.pb.h"
#include "QV/Rpc/Tarquil/status_details.pb.h"
#include "QV/Rpc/Tarquil/test_service.pb.h"
#include "QV/Rpc/Tarquil/track_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/files/preferences.h"
#include "engine/object/record.h"
#include "framework/backend/backend_settings.h"
#include "framework/backend/channel/grpc_channel_settings_provider.h"
#include "framework/backend/channel/grpc_installer.h"
#include "framework/backend/local_backend_installer.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/push/contracts.h"
#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/interceptors/cancellation_token_grpc_interceptor.h"
#include "framework/backend/rpc/interceptors/stats_grpc_interceptor.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/core/environment/backend_environments_installer.h"
#include "framework/core/services/services.h"
#include "framework/extras/backend/publisher_client.h"
#include "framework/extras/serializable/diagnostics_records.h"
#include "framework/extras/serializable/sync_records.h"
#include "framework/extras/serializable/user_records.h"
#include "framework/util/log/debug_utils.h"
#include "tests/support/framework/backend_test.h"
#include "tests/support/record_values.h"

namespace Veltrane {
namespace {

using Testing::RpcServer;

// Rethrowing is the only way to look inside an exception_ptr. A null pointer means success and
// gives an empty kind. Only RpcException is caught, so a failure of another type leaves this
// function and fails the test instead of being reported as a kind.
std::string KindOf(const std::exception_ptr& failure) {
  try {
    if (failure) std::rethrow_exception(failure);
    return "";
  } catch (const RpcException& exception) {
    return ErrorExtensions::CaseName(RpcExceptionExtensions::GetError(exception));
  }
}

// Each case builds an RpcException from a status code and trailers and checks the error derived
// from it. A readable trailer decides; otherwise the status code is mapped to an error whose
// tracking id and details are filled in from it.
TEST(ErrorModel, TheTrailerSaysWhatWentWrongAndElseTheStatusCode) {
  using enum RpcStatusCode;
  // Builds one status trailer as JSON. Its code is fixed at 14, so a result that differs with the
  // case's own status code can't have come from here.
  const auto trailer = [](const std::string& details) {
    return RpcMetadata::value_type{"grpc-status-details", R"({"code":14,"message":"why","details":{)" + details + "}}"};
  };
  // Ends with a comma, so a field must follow it inside the details object. The text before the
  // last slash is arbitrary, as an Any's type is named by what follows that slash.
  const std::string type = R"("@type":"any/prefix/qv.rpc.tarquil.Error",)";
  const auto maintenance = trailer(type + R"("maintenanceError":{})");
  // Expected holds kind, tracking id and details, joined by spaces. "MaintenanceError  why" has
  // two spaces because the id is empty, and its details are the trailer's message. The rpc_error
  // case brings its own tracking information, so "i d" appears and "why" does not. In the newError
  // case a readable maintenance trailer comes second, yet the status code decides.
  const struct {
    RpcStatusCode Code;
    RpcMetadata Trailers;
    const char* Expected;
  } cases[] = {
      {DeadlineExceeded, {}, "TimeoutError timeout DeadlineExceeded: x"},
      {Unauthenticated, {}, "RpcError rpc Unauthenticated: x"},
      {Unavailable, {maintenance}, "MaintenanceError  why"},
      {Unavailable,
       {trailer(type + R"("rpc_error":{},"data":{"trackingInformation":{"id":"i","details":"d"}})")},
       "RpcError i d"},
      {Unavailable, {trailer(type + R"("newError":{})"), maintenance}, "UnavailableError unavailable Unavailable: x"},
      {Cancelled, {trailer(R"("@type":"a/qv.rpc.tarquil.StatusDetails")")}, "CancelledError cancelled Cancelled: x"},
      {Cancelled, {{"grpc-status-details", "{"}}, "CancelledError cancelled Cancelled: x"},
      {Unknown,
       {trailer(type + R"("serviceError":{"data":{"@type":"a/qv.rpc.tarquil.Test"}})")},
       "RpcError rpc Unknown: x"},
  };
  for (const auto& [code, trailers, expected] : cases) {
    const Rpc::Error error = RpcExceptionExtensions::GetError(RpcException(code, "x", trailers));
    const auto& tracking = error.data().tracking_information();
    EXPECT_EQ(ErrorExtensions::CaseName(error) + " " + tracking.id() + " " + tracking.details(), expected);
  }
  // A protobuf string field must hold valid UTF-8, and the byte FF never occurs in it. Such a
  // message must still lead to an error object rather than break the conversion.
  EXPECT_TRUE(RpcExceptionExtensions::GetError(RpcException(Internal, "no UTF-8: \xFF")).has_rpc_error());
  // A service error is thrown as its own exception type, so callers can catch it apart from
  // RpcException.
  EXPECT_THROW(
      RpcExceptionExtensions::ThrowErrorException(RpcException(Unknown, "", {trailer(type + R"("serviceError":{})")})),
      ServiceErrorException);

  using Failures = RpcExceptionExtensions;
  // The element type of the list is deduced from the first entry alone, which is why that one
  // spells out std::pair. The factories must therefore share one signature; one that takes other
  // arguments can't join this list.
  for (const auto& [create, kind] :
       {std::pair{Failures::CreateCancelledErrorRpcException, "CancelledError"},
        {Failures::CreateTimeoutErrorRpcException, "TimeoutError"},
        {Failures::CreateClockChangeErrorRpcException, "ClockChangeError"},
        {Failures::CreateInvalidLinkDataErrorRpcException, "InvalidLinkDataError"},
        {Failures::CreateInvalidLinkProviderTokenErrorRpcException, "InvalidLinkProviderTokenError"},
        {Failures::CreateLinkLoginErrorRpcException, "LinkLoginError"},
        {Failures::CreateRootedDeviceErrorRpcException, "RootedDeviceError"},
        {Failures::CreateInvalidCountryRpcException, "InvalidCountryError"},
        {Failures::CreateInvalidPlatformRpcException, "InvalidPlatformError"}}) {
    EXPECT_EQ(ErrorExtensions::CaseName(Failures::GetError(create("x"))), kind);
  }
}

// Takes a nested record through writing and reading, with values that a careless serializer would
// damage.
TEST(ProtocolRecords, SurviveTheEnginesSerializer) {
  Serializable::User::Types::Login::Types::Response record, read;
  auto& user = record.GenericData.emplace().User.emplace();
  // The largest unsigned 64-bit number, 18446744073709551615. It would change if it passed through
  // a signed integer or a double.
  user.UserId = ~0ull;
  user.LinkedAccounts.emplace().push_back({Rpc::User_Link::APPLE, "id"});
  // The bytes 0 and 255 show that binary data is neither cut at a zero nor treated as text.
  record.GameData.emplace().Data.emplace().value.emplace().bytes = {0, 255};
  Engine::ReadRecord(read, Engine::WriteRecord(record));
  // Comparing the written forms covers the whole record at once, including optional parts, without
  // an equality operator on each type. It can't notice something that the writer itself leaves
  // out, so one nested value is also checked directly below.
  EXPECT_EQ(Engine::WriteRecord(read), Engine::WriteRecord(record));
  EXPECT_EQ(read.GenericData.value().User.value().LinkedAccounts.value().at(0).Provider, Rpc::User_Link::APPLE);
}

template <class... Records>
void ExpectKept() {
  // A lambda with its own type parameter lets the fold expression below run the same check for
  // each record type. The record is filled before it is written, since default values would
  // survive even if a field were never stored.
  const auto expectKept = []<class Record>(Record record) {
    Record read;
    Testing::FillRecord(record);
    Engine::ReadRecord(read, Engine::WriteRecord(record));
    // The values are compared in place of the written text, so a field the writer skips shows up
    // too. The type's name in the message tells which of the many records failed.
    EXPECT_EQ(Testing::ValuesOf(read), Testing::ValuesOf(record)) << Engine::NameOf<Record>();
  };
  (expectKept(Records()), ...);
}

/// How a record differs from its message, whose fields it should have in the same order: a line, or "".
std::string DifferenceOf(const Engine::Type& record) {
  std::string name(record.ShortName()), wanted, fields;
  // Nested messages are separated by dots in protobuf but by underscores in the record names:
  // User_Login_Request is looked up as qv.rpc.tarquil.User.Login.Request.
  std::ranges::replace(name, '_', '.');
  const auto* pool = google::protobuf::DescriptorPool::generated_pool();
  const auto* message = pool->FindMessageTypeByName("qv.rpc.tarquil." + name);
  // Types outside the serializable namespace, and those without a message of that name, count as
  // no difference. Renaming a record therefore takes it out of this comparison silently.
  if (!record.Name.starts_with("Veltrane.Serializable.") || !message) return "";
  // Brings a protobuf name into the records' spelling, with a leading space as separator:
  // deviceVendorId becomes " DeviceVendorId".
  const auto want = [&](std::string field) {
    field[0] = static_cast<char>(std::toupper(field[0]));
    wanted += " " + field;
  };
  // Index order is the order of declaration in the message, so the list fixes the order of the
  // fields and not just their presence.
  for (int i = 0; i < message->field_count(); ++i) want(message->field(i)->camelcase_name());
  // Each oneof adds a member that tells which alternative is set. These come after all plain
  // fields, and a record has to declare them there.
  for (int i = 0; i < message->oneof_decl_count(); ++i) want(message->oneof_decl(i)->name() + "Case");

  const auto value = record.New();
  std::map<void*, std::string> members;  // by address, or two swapped names would not show
  // The instance must stay alive while its slots are collected, because the keys are addresses
  // inside it. Walking the map afterwards gives the members in memory order, which is their order
  // of declaration.
  for (const auto& field : record.Fields) members[field.Slot(value.get())] = field.Name;
  for (const auto& [address, field] : members) fields += " " + field;
  if (fields == wanted) return "";
  // If the record's fields are a beginning of the wanted ones, just the missing tail is named: "A
  // B" against "A B C" gives " lacks C". Any other mismatch, such as "A C", prints all the record
  // has, since no single missing part describes it.
  return name + (wanted.starts_with(fields) ? " lacks" + wanted.substr(fields.size()) : " has" + fields) + "\n";
}

TEST(ProtocolRecords, KeepTheFieldsOfTheirMessages) {
  using namespace Serializable;  // those that no other one holds
  ExpectKept<Diagnostics_CrashRequest, Diagnostics_ExceptionsRequest, Serializable::Error, Serializable::Json,
             LegalAgreement_Request, LegalAgreement_Response, Packet_Command_Error, Packet_Request, Packet_Response,
             Ping_Request, StatusDetails, TermsOfService, Test_Request, Test_Response, Track_AuthorizedRequest,
             Track_UnauthorizedRequest, User_Link_Confirm_Request, User_Link_Confirm_Response,
             User_Link_Mapping_Request, User_Link_Mapping_Response, User_Link_Request, User_Login_Request,
             User_Login_Response>();

  // The set sorts the lines and merges the equal, empty ones, so the text doesn't depend on the
  // order in which types were registered.
  std::set<std::string> differences;
  for (const Engine::Type* type : Engine::Type::All()) differences.insert(DifferenceOf(*type));
  std::string text;
  for (const std::string& difference : differences) text += difference;
  // These are the accepted differences. A field added to a message without its record changes this
  // text, and so does a record that catches up, so the list has to be adjusted together with
  // either.
  EXPECT_EQ(text,
            "Error.Data.TrackingInformation lacks Details\n"
            "RequestContext lacks DeviceVendorId NetworkConnection\n"
            "TermsOfService.Config lacks DefaultAge\n"
            "TermsOfService.Data lacks AdTrackingConsent IsUnderAgeOfConsent\n"
            "User.Login.GenericData lacks Message ChannelSettings MarketingSettings\n"
            "User.Login.Request lacks DeviceVendorId NetworkConnection MarketingIds AdTrackingStatus\n");
}

// The tests set up the static services instance themselves, so it is taken down here. Otherwise
// the next test would start with these environments.
struct EnvironmentTest : Testing::EngineTest {
  ~EnvironmentTest() override { Services::ResetStatics(); }
};

// Asks for the server under various selections and compares host and port. The order of precedence
// is the forced host from the content file, then the stored selection, then the default.
TEST_F(EnvironmentTest, AForcedHostComesBeforeTheSelectionAndThatBeforeTheDefault) {
  const auto installer = std::make_shared<BackendEnvironmentsInstaller>();
  installer->Settings.PersistsSelection = true;
  // Carries a name with a server of its own that no expectation below contains, so adding this
  // entry must not change the default.
  installer->Settings.Environments.push_back({"Development", EnvironmentType::QA, "repeated.example.com", false});
  installer->Settings.Environments.push_back({"Local", EnvironmentType::Localhost, "localhost", false});
  // The configurer's content has to exist before the services are set up from it.
  Content("installers/GlobalDependencyConfigurer.json", "{}");
  Services::SetupInstance({installer});
  const IBackendEnvironment& backend = *Services::Get().Resolve<IBackendEnvironment>();
  // Stores the selection and reads the environment back at once, so a change must take effect
  // without setting up the services again.
  const auto select = [&](const char* name) {
    backend.Storage()->SetSelected(name);
    return Engine::Format("{0}:{1}", backend.Environment().Server, backend.Environment().Port());
  };
  const std::string usual = "dev.backend.example.com:80";
  EXPECT_EQ(select("Unknown"), usual);
  // A localhost environment can be chosen only in a debug build, where it also gets a port of its
  // own. In other builds the selection is passed over and the default remains.
  EXPECT_EQ(select("Local"), DebugUtils::IsDebugBuild() ? "localhost:11001" : usual);
  EXPECT_EQ(select(""), usual);
  // Written after the services are running and still obeyed by the next query. "Local" is selected
  // at that moment, and its port 11001 gives way to 80 as well.
  Content("Environment/Environment.json", R"({ "environmentUrl": "forced.example.com" })");
  EXPECT_EQ(select("Local"), "forced.example.com:80");
}

TEST_F(EnvironmentTest, ToolsAreToldWhatIsWrongWithAnEnvironment) {
  std::string message;
  for (const char* server : {"", "http://a.example", "a.example/"})
    EXPECT_FALSE(Environment::ValidateServer(server, message));
  EXPECT_TRUE(Environment::ValidateServer("a.example", message));
  const Environment secure{"QA", EnvironmentType::QA, "a.example", true}, plain{"Live", {}, "a.example", false};
  EXPECT_FALSE(secure.ValidateTLS(message));
  // This check and ValidateProductionEnvironments ask opposite things. Called with Production,
  // this one accepts the QA environment and refuses the other, while the installer accepts "Live"
  // and refuses "QA".
  EXPECT_TRUE(secure.ValidateEnvironmentType(EnvironmentType::Production, message));
  EXPECT_FALSE(plain.ValidateEnvironmentType(EnvironmentType::Production, message));

  BackendEnvironmentsInstaller installer;
  installer.Settings.Environments = {secure, plain};
  EXPECT_TRUE(installer.ValidateProductionEnvironments("Live", message));
  EXPECT_FALSE(installer.ValidateProductionEnvironments("QA", message));
  // The checks share one output string, so it holds the text of the latest refusal.
  EXPECT_EQ(message, "'QA' environment is not a production environment");
}

// Writes down each hook in the order it runs, as one line of words that tests compare as a whole.
// It also keeps the time limit each method was called with.
struct HookRecorder final : GRPCInterceptor {
  GRPCInterceptorPriorities Priority() const override { return GRPCInterceptorPriorities::OsvarenLogger; }
  void OnCallStart(const CallData&, CallContext& context) override {
    Hear("start");
    // Read from the call's context when the call starts, so it shows the limit in force at this
    // interceptor's turn and not just what the caller passed.
    Limits[context.Method.Name] = context.Options.Timeout;
  }
  void OnRequestHeaders(const CallData&, const RpcMetadata& headers) override { Hear(std::to_string(headers.size())); }
  void OnRequest(const CallData&, const RpcMessage&) override { Hear("request"); }
  void OnResponseHeaders(const CallData&, const RpcMetadata&) override { Hear("headers"); }
  void OnResponse(const CallData&, const RpcMessage&) override { Hear("response"); }
  void OnError(const CallData&, const RpcException&) override { Hear("error"); }
  void OnCallEnd(const CallData&) override { Hear("end"); }
  // A hook that runs off the main thread gets a "!" after its word. No expected text contains one,
  // so each comparison of the log also checks the thread.
  void Hear(const std::string& hook) {
    Heard += (Heard.empty() ? "" : " ") + hook + (Engine::Console::IsMainThread() ? "" : "!");
  }
  std::string Heard;
  std::map<std::string, float> Limits;  // by method
};

struct RpcTest : Testing::BackendTest {
  RpcTest() {
    // Evaluated when the services are built, so it must be assigned before Start. The recorder is
    // held by the fixture too and thus outlives a restart of the services.
    Bindings = [this](IBindingContainer& container) { Bind<GRPCInterceptor>(container).ToInstance(Hooks); };
    Server.Answer<Rpc::Test_Request, Rpc::Test_Response>(
        "/qv.rpc.tarquil.TestService/Test",
        [](auto& request, auto& response) { response.set_message(request.message()); });
    // Sends back each message's raw bytes until the client finishes writing. One handler therefore
    // serves unary, streaming and duplex calls, and one request gives one response.
    Server.Stream("/test/Echo", [](RpcServer::Call& call) {
      for (std::string bytes; call.Read(bytes);) call.Write(bytes);
    });
    Hello.set_message("hello");
  }

  static TestServiceClient Client() { return TestServiceClient(&Get<CallInvoker>()); }
  // The default instance tells the call which type to read responses as. The echoed bytes are
  // those of a Test_Request, which works because its text is readable as the message of a
  // Test_Response.
  static CallContext Echo() { return {{"test", "Echo", &Rpc::Test_Response::default_instance()}}; }
  // Returns the log and empties it in one step, so the next comparison starts fresh.
  std::string TakeHooks() { return std::exchange(Hooks->Heard, ""); }

  /// The kind of its failure; empty for success.
  template <class T>
  std::string Outcome(const Engine::Task<T>& task) {
    // The failure may be read only once the task is done. A task that never finishes gives "no
    // outcome", which can't be mistaken for success or for an error kind.
    return Await([&] { return task.IsDone(); }) ? KindOf(task.Failure()) : "no outcome";
  }
  /// The messages until its end, and then its failure.
  std::string ReadAll(const AsyncCall& call) {
    // Current is valid only after a MoveNext that returned true, so it is read in the loop's step,
    // after the body has checked this. The failure is examined before Result, since a failed task
    // has none. Two messages and a timeout give "hello hello TimeoutError".
    for (std::string read;; read += static_cast<Rpc::Test_Response&>(*call.ResponseStream->Current()).message() + " ") {
      const auto next = call.ResponseStream->MoveNext();
      if (const std::string failure = Outcome(next); !failure.empty() || !next.Result()) return read + failure;
    }
  }

  std::shared_ptr<HookRecorder> Hooks = std::make_shared<HookRecorder>();
  Rpc::Test_Request Hello;
};

TEST_F(RpcTest, AllTypesOfCallPassTheHooksOnTheMainThread) {
  // An invoker that no services have connected refuses a call with a logic error, as this is a
  // mistake in use and not a failure of the network.
  EXPECT_THROW(GRPCCallInvoker().AsyncUnaryCall(Hello, Echo()), std::logic_error);
  Start();
  const auto answer = Client().TestAsync(Hello);
  EXPECT_EQ(Outcome(answer), "");
  EXPECT_EQ(answer.Result().message(), "hello");
  // The 2 is the number of request headers. The expected text also fixes the order: headers go out
  // before the request and arrive before the response.
  EXPECT_EQ(TakeHooks(), "start 2 request headers response end");
  auto headers = Server.TakeRequests().at(0).Headers;
  EXPECT_EQ(headers["x-user-id"], std::to_string(Get<IUserService>().UserId()));
  // No login has taken place, so there is no session yet and its id is zero.
  EXPECT_EQ(headers["x-session-id"], "0");

  EXPECT_EQ(ReadAll(Get<CallInvoker>().AsyncServerStreamingCall(Hello, Echo())), "hello ");
  EXPECT_EQ(TakeHooks(), "start 2 request headers response end");

  const AsyncCall upload = Get<CallInvoker>().AsyncClientStreamingCall(Echo());
  (void)upload.RequestStream->WriteAsync(Hello);
  (void)upload.RequestStream->CompleteAsync();
  EXPECT_EQ(Outcome(upload.Response), "");
  // Only the end is compared, as the words before it need not come in one fixed order when writing
  // and answering overlap.
  EXPECT_TRUE(Hooks->Heard.ends_with("response end")) << Hooks->Heard;
  TakeHooks();

  const AsyncCall duplex = Get<CallInvoker>().AsyncDuplexStreamingCall(Echo());
  // The options apply to writes made after they are set. The first message may be held back for a
  // later one, so the second is written with plain options again.
  duplex.RequestStream->WriteOptions() = {.BufferHint = true, .NoCompress = true};
  (void)duplex.RequestStream->WriteAsync(Hello);
  duplex.RequestStream->WriteOptions() = {};
  (void)duplex.RequestStream->WriteAsync(Hello);
  // Waiting for the headers before completing the upload puts "headers" ahead of the first "end"
  // in the log.
  EXPECT_EQ(Outcome(duplex.ResponseHeaders), "");
  EXPECT_EQ(Outcome(duplex.RequestStream->CompleteAsync()), "");
  EXPECT_EQ(ReadAll(duplex), "hello hello ");
  // A duplex call is heard to end twice, once when the upload completes and once after the last
  // response. The responses appear in between because they are read only after the completion.
  EXPECT_EQ(TakeHooks(), "start 2 request request headers end response response end");

  // One server streaming, one client streaming and one duplex call went to Echo. The cancellation
  // interceptor must then have forgotten all of them.
  EXPECT_EQ(Get<StatsGRPCInterceptor>().Stats().at("/test/Echo").Amount, 3);
  EXPECT_EQ(Get<CancellationTokenGRPCInterceptor>().CallCount(), 0u);
}

TEST_F(RpcTest, AHeaderIsSentAsTheProtocolWantsItOrRefused) {
  Start();
  // The name is given in capitals and must arrive in lower case, as HTTP/2 requires. A name ending
  // in -bin marks binary data, so its value may hold bytes that text headers may not.
  CallOptions options{.Headers = {{"X-Trace", "7"}, {"x-raw-bin", "\xFF\n"}}};
  EXPECT_EQ(Outcome(Client().TestAsync(Hello, options)), "");
  auto headers = Server.TakeRequests().at(0).Headers;
  EXPECT_EQ(headers["x-trace"] + headers["x-raw-bin"], "7\xFF\n");
  // Covers a space in the name, a missing name, and values with a non-ASCII letter or a line
  // break. The same line break was accepted above under a -bin name.
  for (const RpcMetadata::value_type& wrong :
       {RpcMetadata::value_type{"x name", "7"}, {"", "7"}, {"x-name", "Zo\u00EB"}, {"x-name", "7\n"}}) {
    options.Headers = {wrong};
    // The refusal is thrown by the call itself and not put into the task, so nothing has been sent
    // when the caller learns of it.
    EXPECT_THROW(Client().TestAsync(Hello, options), std::invalid_argument) << wrong.first;
    EXPECT_THROW(Get<CallInvoker>().AsyncDuplexStreamingCall({Echo().Method, options}), std::invalid_argument);
  }
}

TEST_F(RpcTest, AMessageHasAJsonFormWhoseOwnTypeNobodyHasBound) {
  Start();
  Rpc::Track_Event event;
  event.set_type("jump");
  const std::string json = Get<ProtocolJsonFormatter>().Format(event);
  // Without clearing, the comparison below would pass even if the parser read nothing.
  event.Clear();
  Get<ProtocolJsonParser>().Parse(json, event);
  EXPECT_EQ(event.type(), "jump") << json;
  event.mutable_data()->PackFrom(Hello);
  // The outer message's type is known from the object itself, but the one packed in its Any field
  // has to be looked up by name. That needs a binding, and formatting throws without one.
  EXPECT_THROW(Get<ProtocolJsonFormatter>().Format(event), std::invalid_argument) << "inside, it must be bound";
}

TEST_F(RpcTest, APublishedNotificationReachesThePushBackend) {
  Server.Answer<Pellor::PublishRequest, Pellor::PublishResponse>("/qv.rpc.pellor.Publisher/Publish",
                                                                 [](auto&, auto&) {});
  Start();
  Pellor::PublishRequest request;
  request.mutable_notification()->set_topic("friends");
  const PublisherClient client(&Get<CallInvoker>());
  EXPECT_EQ(Outcome(client.PublishAsync(request)), "");
  EXPECT_EQ(Server.Take<Pellor::PublishRequest>("Publish").at(0).notification().topic(), "friends");
}

TEST_F(RpcTest, AFailedCallFailsAloneAndLeavesNothingBehind) {
  Start();
  // An error sent by the server, an answer that can't be parsed, and no answer at all. Two FF
  // bytes are a number that promises further bytes, so protobuf rejects them.
  const std::pair<RpcServer::Fault, const char*> faults[] = {
      {{.Failure = RpcExceptionExtensions::CreateMaintenanceErrorRpcException("t", "m", "b")}, "MaintenanceError"},
      {{.Garbage = "\xFF\xFF"}, "RpcError"},
      {{.Delay = RpcServer::Silence}, "TimeoutError"}};
  for (const auto& [fault, kind] : faults) {
    CallContext context = Echo();
    // Only the silent server needs a short limit. The other faults answer at once and keep the
    // default, so a slow machine can't turn them into timeouts.
    if (fault.Delay > 0) context.Options.Timeout = 0.3f;
    Server.Script("Test", fault);
    Server.Script("Echo", fault);
    EXPECT_EQ(Outcome(Client().TestAsync(Hello, context.Options)), kind);
    // Neither "headers" nor "response" may be heard on a failed call, yet "end" must come, since
    // interceptors release what they hold for a call there.
    EXPECT_EQ(TakeHooks(), "start 2 request error end");
    EXPECT_EQ(ReadAll(Get<CallInvoker>().AsyncServerStreamingCall(Hello, context)), kind);
    EXPECT_TRUE(TakeHooks().ends_with("error end"));
  }
  // The method must have an entry, or at() would throw, but its failed calls are not counted in
  // the amount.
  EXPECT_EQ(Get<StatsGRPCInterceptor>().Stats().at("/qv.rpc.tarquil.TestService/Test").Amount, 0);
  EXPECT_EQ(Get<CancellationTokenGRPCInterceptor>().CallCount(), 0u);
}

// Makes one call of each sort and compares the limits the recorder noted at their start. A plain
// call gets 20 seconds, while zero means that no limit is set.
TEST_F(RpcTest, OnlyPacketsAndPushesMayWaitForeverForAnAnswer) {
  Start(R"({"sync": {"maxOutOfSyncInterval": 0}})");
  ASSERT_EQ(LogIn(), "");
  (void)Client().TestAsync(Hello);
  Get<IPellorNotificationService>().Subscribe("news");
  Get<ICommandQueue>().Flush();
  Get<ICommandQueue>().Send({});
  // The packet leaves some frames after it was asked for, so its limit is awaited before any are
  // compared.
  EXPECT_TRUE(Await([&] { return Hooks->Limits.contains("Packet"); }));
  EXPECT_EQ(Hooks->Limits["Test"], 20);
  EXPECT_EQ(Hooks->Limits["Subscribe"], 0);
  EXPECT_EQ(Hooks->Limits["Packet"], 0);
}

TEST_F(RpcTest, WithoutABackendACallIsRefusedLikeOneToAnAbsentServer) {
  struct ClientInstaller final : Engine::Object, IInstaller {
    void InstallBindings(IBindingContainer& container) override { BindGrpcClient<PingServiceClient>(container); }
  };
  const auto local = std::make_shared<LocalBackendInstaller>();
  local->IsGlobal = true;
  // The local backend is added to the global installers, and the client is bound by the installer
  // passed below. No gRPC installer takes part.
  GlobalDependencyConfigurer::Load()->Installers.push_back(local);
  Services::SetupInstance({std::make_shared<ClientInstaller>()});
  Rpc::Ping_Request request;
  *request.mutable_context() = Get<IGRPCRequestContext>().Create();
  std::string outcome;
  // The refusal may be thrown by the call or arrive in its task; both are accepted, as callers
  // must handle them alike.
  try {
    outcome = Outcome(Get<PingServiceClient>().PingAsync(request));
  } catch (...) {
    outcome = KindOf(std::current_exception());
  }
  EXPECT_EQ(outcome, "UnavailableError");
}

TEST_F(RpcTest, CallsEndByTheirTokenAndWithTheServices) {
  Start();
  // The script covers two calls, one for each Test call below. Neither gets an answer, so just
  // cancellation or the end of the services can finish them.
  Server.Script("Test", {.Delay = RpcServer::Silence}, 2);
  Engine::CancellationSource source;
  const auto cancelled = Client().TestAsync(Hello, {.Token = source.Token()});
  const auto abandoned = Client().TestAsync(Hello);
  const AsyncCall stream = Get<CallInvoker>().AsyncDuplexStreamingCall(Echo());
  // Lets the calls get under way, so the cancellation meets running calls and not ones still
  // waiting to start.
  Frames();
  source.Cancel();
  EXPECT_EQ(Outcome(cancelled), "CancelledError");
  EXPECT_FALSE(abandoned.IsDone());

  AppEvents().TriggerApplicationQuit();  // gives up on them after a second
  Services::ResetStatics();
  // The tasks outlive the services and are still readable here. Shutting down must complete them,
  // or whoever waits for one would wait forever.
  EXPECT_EQ(KindOf(abandoned.Failure()), "CancelledError");
  EXPECT_EQ(KindOf(stream.Trailers.Failure()), "CancelledError");
}

TEST_F(RpcTest, WithTlsOnlyTheRightPeerGetsARequest) {
  // How the call ends, and how many requests arrive
  const auto outcomeOf = [&](const std::string& certifiedAddress, const std::function<void()>& change) {
    // The same server is used for each case, so it has to stop before it gets another certificate.
    // The change runs after it has started again but before the client does, and so affects only
    // what the client is told.
    Server.Stop();
    Server.RootCertificate = Server.UseTls(Folder / "tls", certifiedAddress);
    Server.Start();
    change();
    Start();
    std::string outcome;
    try {
      outcome = Outcome(Client().TestAsync(Hello));
    } catch (...) {  // refused before it starts
      outcome = KindOf(std::current_exception());
    }
    // Failure kind and number of requests in one text: "1" is a success with one request,
    // "UnavailableError0" a refusal before anything reached the server.
    return outcome + std::to_string(Server.TakeRequests().size());
  };
  EXPECT_EQ(outcomeOf(Server.Host(), [] {}), "1");
  // The certificate is valid but made out to another address than the one connected to.
  EXPECT_EQ(outcomeOf("127.0.0.1", [] {}), "UnavailableError0");
  // Here the address matches, but the client is given the root certificate of a different
  // authority.
  EXPECT_EQ(
      outcomeOf(Server.Host(), [&] { Server.RootCertificate = RpcServer().UseTls(Folder / "other", Server.Host()); }),
      "UnavailableError0");
  EXPECT_EQ(outcomeOf(Server.Host(), [&] { Server.Domain = Server.Host(); }), "UnavailableError0");
}

TEST_F(RpcTest, AWrongCertificateQuitsAndConnectsNothing) {
  // Replaces the fixture's bindings, so the hook recorder is absent in this test.
  Bindings = [](IBindingContainer& container) { container.Install(std::make_shared<GRPCInstaller>()); };
  Start();
  EXPECT_TRUE(Loop->IsQuitting());
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{GRPCInstaller::InvalidCertificateMessage});
  // The invoker can still be resolved but was never connected, and so behaves like the bare one
  // that no services have started.
  EXPECT_THROW((void)Client().TestAsync(Hello), std::logic_error);
}

// Options received at login are stored and used by the next start, once. A harmful set can
// therefore spoil a single run and not the following one.
TEST_F(RpcTest, TheOptionsOfALoginReplaceTheDefaultsForTheNextStartAlone) {
  Start();
  const auto defaults = GRPCChannelSettingsProvider::DefaultChannelOptions();
  Server.OnLogin([](auto& response) {
    auto& option = *response.mutable_generic_data()->mutable_channel_settings()->add_options();
    option.set_name("grpc.max_metadata_size");
    // This is 4294967297, which needs more than 32 bits; its low 32 bits are just 1.
    option.set_int_value((1ll << 32) + 1);
  });
  EXPECT_EQ(LogIn(), "");
  // The first start only receives the options. This second one applies them and its call fails,
  // and the third is back on the defaults and can log in.
  Start();
  EXPECT_EQ(Outcome(Client().TestAsync(Hello)), "RpcError");
  Start();
  EXPECT_EQ(LogIn(), "") << "or the player would be locked out for good";

  const auto stored = [](const char* options) {
    Engine::Preferences::Get().SetText("morvex_channel_settings", Engine::Format(R"({"options":[{0}]})", options));
    return Get<IGRPCChannelSettingsProvider>().Options();
  };
  // The client decides these options itself, so a stored value for them is dropped. The second
  // name contains a zero character after JSON parsing, and as a C string it would read just like
  // the first.
  for (const char* name :
       {"grpc.ssl_target_name_override", R"(grpc.ssl_target_name_override\u0000)", "grpc.max_receive_message_length"}) {
    // The dropped option doesn't take its neighbour with it: "a" is kept and follows the two
    // defaults. Its value is given as the text "2", the usual JSON form of a 64-bit number, and
    // comes out as the integer 2.
    EXPECT_EQ(
        stored(Engine::Format(R"({{"name":"{0}","stringValue":"other"}},{{"name":"a","intValue":"2"}})", name).c_str()),
        (std::vector<ChannelOption>{defaults[0], defaults[1], {"a", 2}}))
        << "messages are unlimited in any case";
  }
  EXPECT_EQ(stored(R"({"name":"no value"})"), defaults);
  // Reading once more without storing anything gives the defaults.
  EXPECT_EQ(Get<IGRPCChannelSettingsProvider>().Options(), defaults);
  EXPECT_EQ(TakeProblems().size(), 4u);
}

}  // namespace
}  // namespace Veltrane
