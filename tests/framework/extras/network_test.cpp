/*
 * Tests networking inside one process, with local clients and a local server moved on by a
 * hand-stepped scheduler. Sending reaches the receivers within the call, while a client that was
 * waiting for its server connects on a later tick. The last test joins the pieces: Match changes
 * its board on each update and sends every connected client a diff against what that client last
 * got, and Player passes the message through its event processor to a parser that patches its own
 * board. Match and Player also count bytes by themselves, and the statistics wrappers must arrive
 * at the same numbers.
 */
#include "framework/core/container/container_extensions.h"
#include "framework/extras/lifecycle/event_processor.h"
#include "framework/extras/lifecycle/lifecycle_controller.h"
#include "framework/extras/network/local_network.h"
#include "framework/extras/network/network_stats_installer.h"
#include "framework/extras/obfuscation/obfuscated.h"
#include "framework/util/update/update_scheduler.h"
#include "tests/framework/extras/test_pieces.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using namespace TestPieces;
using Send = NetworkMessageSenderExtensions;

struct Ear : Engine::Object, INetworkMessageReceiver {
  void OnMessageReceived(const NetworkMessageData& data, IReader& reader) override {
    Log += data.ToString() + reader.ReadBytes(data.MessageLength);
    // Runs after logging, so a test can destroy clients in the middle of a delivery; an ear
    // without an action just goes on.
    Then();
  }
  std::string Log;
  Engine::Action Then;
};

struct NetworkTest : Testing::EngineTest {
  std::shared_ptr<LocalNetworkClient> Connect() {
    auto client = std::make_shared<LocalNetworkClient>(Server, &Scheduler);
    client->Connect();
    return client;
  }
  void Tick(float seconds = 0.1f) { Scheduler.Update(seconds, seconds); }
  UpdateScheduler Scheduler;
  std::shared_ptr<LocalNetworkServer> Server = std::make_shared<LocalNetworkServer>();
};

TEST_F(NetworkTest, MessagesReachTheirAddresseesAlsoWhenOneIsDestroyedMeanwhile) {
  auto one = Connect(), two = Connect(), three = Connect();
  Ear atServer, atOne, atThree;
  Server->RegisterReceiver(&atServer);
  one->RegisterReceiver(&atOne);
  three->RegisterReceiver(&atThree);
  Tick();
  // No server runs yet, so this message is dropped and not queued: the server's log below begins
  // with the later one.
  Send::SendMessage(*one, "too early");
  Server->Start();
  Tick();
  Send::SendMessage(*two, {.MessageType = 4}, "up");
  // Ids count from 1 in the order of connecting, so the second client shows up at the server as 2.
  EXPECT_EQ(atServer.Log, "[NetworkMessageData MessageType=4 Unreliable=False ClientId0=2]up");
  Send::SendMessage(*Server, {.ClientIds = std::vector<std::uint8_t>{3}}, "down");
  EXPECT_EQ(atOne.Log + atThree.Log, "[NetworkMessageData MessageType=0 Unreliable=False]down");

  // The first client's own receiver lets go of clients 1 and 2 while the server is still sending
  // to all, and client 3 must get its copy all the same.
  atOne.Then = [&] { one = two = nullptr; };
  Send::SendMessage(*Server, "all");
  EXPECT_TRUE(atThree.Log.ends_with("all"));
  // Id 1 became free with the first client, and a client that connects to a running server has its
  // id without a tick.
  EXPECT_EQ(Connect()->ClientId, 1);
  Server->Fail(Error("down"));
  Tick();
  EXPECT_EQ(three->ClientId, 0);
}

TEST_F(NetworkTest, ARefusedClientGetsTheIdOfADisposedOne) {
  Server->Start();
  std::vector<std::shared_ptr<LocalNetworkClient>> clients;
  while (clients.size() < 254) clients.push_back(Connect());
  LocalNetworkClient late(Server);
  // The 254 clients hold the ids 1 to 254 and leave none for another; index 9, disposed below,
  // holds id 10.
  EXPECT_THROW(late.Connect(), std::logic_error);
  Tick();
  clients[9]->Dispose();
  late.Connect();
  late.Update();
  EXPECT_TRUE(late.Connected());
  EXPECT_EQ(late.ClientId, 10);
}

TEST_F(NetworkTest, StatisticsCountByKindAndAverageWithoutWrapping) {
  struct Laggy : Engine::Object, INetworkClient {
    bool Connected() const override { return true; }
    void Connect() override {}
    void Disconnect() override {}
    void AddDelegate(INetworkClientDelegate*) override {}
    void RemoveDelegate(INetworkClientDelegate*) override {}
    void RegisterReceiver(INetworkMessageReceiver*) override {}
    int GetDelay(int) const override { return 0; }
    bool LatencySupported() const override { return true; }
    int Latency() const override { return Next; }
    std::unique_ptr<INetworkMessage> CreateMessage(const NetworkMessageData&) override { return nullptr; }
    void Dispose() override {}
    int Next = 0;
  };
  const auto transport = std::make_shared<Laggy>();
  const auto laggy = std::make_shared<NetworkStatsClient>(transport, Scheduler);
  EXPECT_EQ(laggy->AverageLatency(), -1);
  // The sum, 4,000,000,002, does not fit an int, but a third of it, 1,333,333,334, does.
  for (const int sample : {2'000'000'000, 2, 2'000'000'000}) {
    transport->Next = sample;
    Tick(10);
  }
  EXPECT_EQ(std::tuple(laggy->LowestLatency(), laggy->AverageLatency(), laggy->HighestLatency()),
            std::tuple(2, 1'333'333'334, 2'000'000'000));

  NetworkStatsClient client(Connect(), Scheduler);
  const auto message = client.CreateMessage({});
  IWriter& writer = *message->Writer();
  writer.Write("añb");
  writer.Write("0123456789", 4);
  writer.Write("0123456789", 8, 2);
  writer.WriteShortFloat(1);
  writer.Write(true);
  message->Send();
  // The terms follow the five writes in order, ending with 4 for the short float and 1 for the
  // bool. The server was never started in this test, yet what is sent counts.
  EXPECT_EQ(client.UploadBandwith(), 10 + 14 + 6 + 4 + 1);
  // Sending takes the writer away, so the reference taken above must not be used from here on.
  EXPECT_EQ(message->Writer(), nullptr);
}

// All the facilities together: a match whose server sends its board as diffs.

struct BoardChanged : Engine::Object {
  std::uint8_t MessageType = 0;
  // Borrowed from the running receive call: a handler has to read it before Process returns and
  // must not keep it.
  IReader* Body = nullptr;
};

struct Player : Engine::Object, INetworkMessageReceiver {
  explicit Player(std::shared_ptr<INetworkClient> client) : Client(std::move(client)) {
    RegisterCodecs(Parser);
    Client->RegisterReceiver(this);
    Events.RegisterValidator<BoardChanged>([](const BoardChanged& ev) { return ev.MessageType == 1; });
    Events.RegisterHandler<BoardChanged>([this](const BoardChanged& ev) {
      Bitset flags;
      Parser.Parse(Board, *ev.Body, flags);
      ++Diffs;
    });
  }
  void OnMessageReceived(const NetworkMessageData& data, IReader& reader) override {
    BoardChanged ev;
    ev.MessageType = data.MessageType;
    ev.Body = &reader;
    Events.Process(ev);
    Received += data.MessageLength;
  }
  std::shared_ptr<INetworkClient> Client;
  std::shared_ptr<Pieces> Board = std::make_shared<Pieces>();
  PooledCollectionParser<Piece> Parser;
  EventProcessor<> Events;
  ObfuscatedInt Diffs = 0;
  int Received = 0;
};

struct Match : Engine::Object, ISetupComponent, IUpdateComponent, ICleanupComponent, INetworkServerDelegate {
  // Registers as delegate before the start, so that no connection is missed, then waits frame by
  // frame until OnClientConnected has made an entry in Sent for each player.
  Engine::Routine Setup() override {
    RegisterCodecs(Serializer);
    Server->AddDelegate(this);
    Server->Start();
    for (const auto& player : Players) player->Client->Connect();
    while (Sent.size() < Players.size()) co_yield Engine::Routine::NextFrame{};
  }
  void Update(float) override {
    ++Turn;
    // Column marks the turn in which a piece was added. After turn 4 the board is pawn 1, pawn 3,
    // rook 3, pawn 4: the pawn of turn 2 stood at index 1 and was removed.
    Board.Add<Pawn>()->Column = Turn;
    if (Turn % 3 == 0) Board.Add<Rook>()->Column = Turn;
    if (Turn % 4 == 0) Board.RemoveAt(1);
    for (auto& [id, sent] : Sent) {
      const auto message = Server->CreateMessage({.MessageType = 1, .ClientIds = std::vector{id}});
      Bitset flags;
      Serializer.Serialize(Board, sent, *message->Writer(), flags);
      message->Send();
      std::ostringstream plain;
      SystemBinaryWriter writer(plain);
      Serializer.Serialize(Board, sent, writer, flags);
      Counted += static_cast<int>(plain.view().size()) + 4 * Board.Count();  // a byte array counts 4 more
      // Must follow both serializations, or the second would compare the board with itself and
      // count too few bytes.
      sent.Copy(Board);
    }
  }
  void Cleanup() override { Server->Dispose(); }
  // An empty earlier state makes the first diff carry the whole board, for a returning client too.
  void OnClientConnected(std::uint8_t id) override { Sent[id].Clear(); }
  void OnClientDisconnected(std::uint8_t id) override { Sent.erase(id); }
  void OnServerStarted() override {}
  void OnServerStopped() override {}
  void OnMessageReceived(const NetworkMessageData&) override {}
  void OnNetworkError(const Error&) override {}

  std::shared_ptr<INetworkServer> Server;
  std::vector<std::shared_ptr<Player>> Players;
  Pieces Board;
  std::map<std::uint8_t, Pieces> Sent;
  PooledCollectionSerializer<Piece> Serializer;
  int Turn = 0, Counted = 0;
};

struct ServerFactory : BaseNetworkServerFactory<LocalNetworkServer> {
  std::shared_ptr<LocalNetworkServer> DoCreate() override { return Server; }
  std::shared_ptr<LocalNetworkServer> Server;
};
struct ClientFactory : BaseNetworkClientFactory<LocalNetworkClient> {
  // Scheduler is marked as required so that the container fills it in; the test never sets it by
  // hand.
  static void Describe(Engine::TypeBuilder<ClientFactory>& type) { type.Required(&ClientFactory::Scheduler); }
  std::shared_ptr<LocalNetworkClient> DoCreate() override {
    return std::make_shared<LocalNetworkClient>(Server, Scheduler);
  }
  std::shared_ptr<LocalNetworkServer> Server;
  IUpdateScheduler* Scheduler = nullptr;
};

TEST_F(NetworkTest, AMatchKeepsThreeBoardsInSyncThoughOnePlayerLeavesAndReturns) {
  struct SchedulerService : Engine::Object, UpdateScheduler {};
  const auto scheduler = std::make_shared<SchedulerService>();
  const auto servers = std::make_shared<ServerFactory>();
  const auto clients = std::make_shared<ClientFactory>();
  servers->Server = clients->Server = Server;
  const auto container = std::make_shared<DependencyContainer>();
  Bind<IUpdateScheduler>(*container).ToInstance(scheduler);
  Bind<INetworkServerFactory>(*container).ToInstance(servers);
  Bind<INetworkClientFactory>(*container).ToInstance(clients);
  // Wraps what the factories create in statistics; the casts to NetworkStatsClient and
  // NetworkStatsServer below rely on it.
  container->Install(std::make_shared<NetworkStatsInstaller>());

  const auto controller = std::make_shared<LifecycleController>(scheduler.get());
  const auto match = controller->RegisterComponent(std::make_shared<Match>());
  match->Server = Resolve<INetworkServerFactory>(*container)->Create();
  while (match->Players.size() < 3)
    match->Players.push_back(std::make_shared<Player>(Resolve<INetworkClientFactory>(*container)->Create()));
  const auto run = [&](int frames) {
    while (frames-- > 0) scheduler->Update(0.5f, 0.5f);
  };
  controller->Start();
  run(10);
  Player& leaver = *match->Players[1];
  leaver.Client->Disconnect();
  run(5);
  // After the return the server diffs against an empty state, so the old pieces and the byte count
  // have to start anew as well.
  leaver.Board->Clear();
  leaver.Received = 0;
  leaver.Client->Connect();
  run(10);

  EXPECT_GT(match->Board.Count(), 10);
  // Five frames went by without the leaver, so it got fewer diffs.
  EXPECT_LT(leaver.Diffs.Value(), match->Players[0]->Diffs.Value());
  for (const auto& player : match->Players) {
    EXPECT_EQ(Show(*player->Board), Show(match->Board));
    const auto& stats = dynamic_cast<NetworkStatsClient&>(*player->Client);
    EXPECT_EQ(stats.DownloadBandwith(), player->Received);
    EXPECT_EQ(stats.AverageLatency(), 0) << "one latency message has come";
  }
  EXPECT_EQ(dynamic_cast<NetworkStatsServer&>(*match->Server).UploadBandwith(), match->Counted);

  // Teardown leads to Match::Cleanup, which disposes the server; the frames after it let the
  // clients notice.
  controller->Teardown();
  run(3);
  EXPECT_FALSE(leaver.Client->Connected());
  container->Clear();
}

}  // namespace
}  // namespace Veltrane
