// Looks for input from outside that harms the game or its server:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target fuzz
//     build/fuzz/fuzz rooms -max_total_time=60 -max_len=4096 /tmp/found tests/fuzz/rooms
//
// The first word names one of the targets at the end of this file.
#include "base/FrameLoop.h"
#include "base/Guard.h"
#include "base/Log.h"
#include "core/text/Links.h"
#include "game/commands/DominoesGameService.h"
#include "game/rooms/ChatService.h"
#include "game/rooms/MessageText.h"
#include "game/saves/SerializableGameStateMapper.h"
#include "platform/canvas/Picture.h"
#include "platform/web/WebAddress.h"
#include "repositories/BalanceRepository.h"
#include "repositories/InboxRepository.h"
#include "repositories/InventoryRepository.h"
#include "repositories/LeaderboardRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/MiniGamesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/ShopRepository.h"
#include "repositories/TournamentsRepository.h"
#include "server/rooms/RoomService.h"
#include "tests/game/rules/RandomGame.h"
#include "tests/repositories/FakeCloud.h"

namespace {

using namespace Engine;
using namespace Tavrinomek::Common;

// Gives one message after the other: there is an empty line between them.
template <class Read>
void ForEachMessage(std::string_view input, Read read) {
    while (!input.empty()) {
        const size_t length = std::min(input.find("\n\n"), input.size());
        if (length > 0) read(input.substr(0, length));
        input.remove_prefix(std::min(length + 2, input.size()));
    }
}

// What is refused with one of the exceptions that callers expect is no fault.
template <class Refusal, class Read>
void ReadOrRefuse(Read read) {
    try {
        read();
    } catch (const Refusal&) {
        // As it should be.
    }
}

struct Connection final : RoomConnection {
    void Send(Message message) override { DecodeMessage<ServerMessage>(*message); }
    void ExpectBytes(size_t) override {}
    void Close() override { IsClosed = true; }
    const std::string& Address() const override { return Home; }

    std::string Home;
    bool IsClosed = false;
};

// A conversation with the room service. Each message stands after the number of its client.
void FuzzRooms(std::string_view input) {
    RoomService service;
    std::array<Connection, 3> clients;
    ForEachMessage(input, [&](std::string_view message) {
        ReadOrRefuse<JsonError>([&] { DecodeMessage<ServerMessage>(message.substr(1)); });
        Connection& client = clients[uint8_t(message[0]) % clients.size()];
        if (!client.IsClosed) service.Receive(client, message.substr(1));
    });
    for (Connection& client : clients) service.Forget(client);
    if (service.RoomCount() != 0) std::abort();  // rooms without anybody would fill the memory
}

// What an opponent sends to a player's device in the middle of a game.
void FuzzPeers(std::string_view input) {
    Random::Instance().Seed(1);
    const auto room = std::make_shared<PhotonGameServer>(std::make_shared<RoomClient>());
    room->RegisterService<DominoesGameService>();
    room->RegisterService<ChatService>();
    room->StartServer();
    room->CreateRoom({.RoomId = "home", .MaxPlayers = 2}).Forget();
    room->AddBotPlayer({.Id = "bot", .Name = "Bot"});
    const auto game = room->GetService<DominoesGameService>();
    std::ignore = game->CreateGame(GameId::AllFives, 0, 100);
    std::ignore = game->StartGame();
    ForEachMessage(input, [&](std::string_view message) {
        const bool isChat = message[0] == 'c';
        const PhotonMessage received{isChat ? ChatService::ChatServiceDataCode : game->GameServiceDataCode,
                                     std::string(message.substr(1)), message[0] == 'm' ? room->GetClientId() : "bot",
                                     message[0] == 'm'};
        DecompressText(message);
        Guarded("peer", [&] {
            isChat ? room->GetService<ChatService>()->OnReceiveData(received) : game->OnReceiveData(received);
        });
    });
    room->StopServer();
    FrameLoop::Instance().RunFrame(0.1);
}

void FuzzLinks(std::string_view input) {
    const std::string link(input);
    for (const auto& [name, value] : Args(link))
        if (value) ReadOrRefuse<std::invalid_argument>([&] { AddParameter(link, name, *value); });
    WebAddress::Parse(link);
    if (const auto server = ServerAddress::Parse(link)) WebAddress::Parse(server->HttpAddress());
}

void FuzzPictures(std::string_view input) {
    const auto picture = Picture::FromFileContent(input);
    if (!picture.IsNone()) picture.ForDrawing({100, 100}, true);
}

// One answer of the cloud to everything that it is asked.
void FuzzAnswers(std::string_view input) {
    const auto cloud = std::make_shared<FakeCloud>();
    FakeCloud::PutInto(DominoesCloudServices::Instance(), cloud);
    for (const char* request : {"GetInventory", "GetPlayer", "GetWallet", "GetItems", "GetInfo", "GetLeaderboard",
                                "GetScore", "GetLeague", "GetLeaderboards", "GetTournament", "GetMessages"})
        cloud->Answers[request] = input;
    const auto remote = LoadingMode::Remote;
    const auto ask = [](auto read) { ReadOrRefuse<std::exception>([&] { std::ignore = read(); }); };
    ask([&] { return std::make_shared<PlayersRepository>()->GetPlayerProfile(remote, ""); });
    ask([&] { return std::make_shared<BalanceRepository>()->GetPlayerBalance(remote); });
    ask([&] { return std::make_shared<InventoryRepository>()->GetPlayerInventory(remote, ""); });
    ask([&] { return std::make_shared<ShopRepository>()->GetShopItems(remote, ShopItemGroup::DominoesStyles); });
    ask([&] { return std::make_shared<MiniGamesRepository>()->GetMiniGames(remote); });
    ask([&] { return std::make_shared<LeaderboardRepository>()->GetLeaderboardPlayers(remote); });
    ask([&] { return std::make_shared<LeaguesRepository>()->GetPlayerLeagueInfo(remote); });
    ask([&] { return std::make_shared<LeaguesRepository>()->GetPlayerLeagueResults("0", "1-0-1", 1, remote); });
    ask([&] { return std::make_shared<TournamentsRepository>()->GetPlayerTournamentInfo(remote, {}); });
    ask([&] { return std::make_shared<TournamentsRepository>()->GetTournamentPlayers(remote, "daily-1"); });
    ask([&] { return std::make_shared<InboxRepository>()->GetInboxMessages(remote); });
    FrameLoop::Instance().RunFrame(0.1);
}

// A saved game that isn't refused can be played on.
void FuzzSaves(std::string_view input) {
    std::optional<GameState> saved;
    ReadOrRefuse<std::exception>(
        [&] { saved = SerializableGameStateMapper::Map(FromJson<SerializableGameState>(input)); });
    if (!saved) return;
    RandomGame game;
    game.Model.SetGameState(*saved);
    for (int moves = 0; moves < 200 && game.Model.IsGameStarted() && game.PlayOn(); ++moves) continue;
}

constexpr std::pair<std::string_view, void (*)(std::string_view)> Targets[] = {
    {"rooms", FuzzRooms},       {"peers", FuzzPeers},     {"links", FuzzLinks},
    {"pictures", FuzzPictures}, {"answers", FuzzAnswers}, {"saves", FuzzSaves}};

auto target = std::end(Targets);

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    const std::string_view name = *count > 1 ? (*arguments)[1] : "";
    target = std::ranges::find(Targets, name, &std::pair<std::string_view, void (*)(std::string_view)>::first);
    if (target == std::end(Targets)) {
        WriteLog(LogLevel::Error, "the first word must be the name of a target");
        std::exit(EXIT_FAILURE);
    }
    (*arguments)[1] = (*arguments)[0];
    ++*arguments;
    --*count;
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const LogCapture log;
    target->second({reinterpret_cast<const char*>(data), size});
    return 0;
}
