#include "platform/rooms/RoomClient.h"

#include <deque>

#include <boost/asio/io_context.hpp>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/rooms/RoomLink.h"
#include "platform/rooms/RoomMessages.h"

namespace Engine {

namespace {

constexpr double LongestWaitForAnswer = 10;
constexpr double LongestFrame = 1;  // what is longer is a stop of the process, in which nobody could answer

// A flood of messages has a small part of the time, so that the frames go on. What quiet frames have saved may be spent
// at once.
constexpr double NetworkPartOfTime = 0.25;
constexpr double MostNetworkTime = 0.06;  // in seconds, as the next one
constexpr double LeastNetworkTime = 0.002;

// Of this thread, so that a busy machine changes nothing.
double SecondsAtWork() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

std::string Shorten(std::string text, size_t limit) {
    if (text.size() <= limit) return text;
    const auto isInsideLetter = [&] { return (uint8_t(text[limit]) & 0xC0) == 0x80; };
    while (limit > 0 && isInsideLetter()) --limit;
    text.resize(limit);
    return text;
}

}  // namespace

class RoomClient::Implementation final : public RoomLink::Receiver {
public:
    // Listeners.

    void Add(RoomListener& listener) { _listeners[_nextListener++] = &listener; }
    void Remove(RoomListener& listener) {
        std::erase_if(_listeners, [&](const auto& entry) { return entry.second == &listener; });
    }
    void RemoveAll() { _listeners.clear(); }

    // One frame.

    void Step() {
        TellNews();
        if (_offlineRoom) Receive(*std::exchange(_offlineRoom, std::nullopt));
        _networkTime += NetworkPartOfTime * Clock::Instance().RealDeltaTime();
        _networkTime = UseNetwork(std::clamp(_networkTime, LeastNetworkTime, MostNetworkTime));
        if (_link) _link->Step();
        SeeOffLinks();
        if (_request) LetTimePass();
        TellNews();
    }

    // Whoever closes the game is gone for the others, too. There is no further frame to tell them.
    void TakeLeave() {
        End(RoomAnswer::Abandoned);
        UseNetwork(MostNetworkTime);
    }

    // Connection.

    void SetAddress(ServerAddress address) { _address = std::move(address); }
    const ServerAddress& Address() const { return _address; }

    Task<RoomAnswer> Connect(const RoomLogin& login) {
        const bool isSameServer = login.Elsewhere == _elsewhere;
        if (_state == RoomClientState::Connecting && isSameServer) return _request->Answer.GetTask();
        const bool isConnected = _state != RoomClientState::Disconnected && !_isOffline;
        if (isConnected && isSameServer) return TaskFromResult(RoomAnswer::Done);
        End(RoomAnswer::Abandoned);
        _elsewhere = login.Elsewhere;
        _isPatient = login.IsPatient;
        _login = {login.Version, login.UserId, login.Key};
        CheckLimits(_login);
        _state = RoomClientState::Connecting;
        _link = std::make_unique<RoomLink>(_io, _elsewhere.value_or(_address), *this);
        return StartRequest();
    }

    void End(RoomAnswer why) {
        if (_state == RoomClientState::Disconnected) return;
        const bool isNetworkToBlame =
            why == RoomAnswer::NoServer || why == RoomAnswer::LinkLost || why == RoomAnswer::TimedOut;
        if (isNetworkToBlame)
            WriteLog(LogLevel::Warning, "rooms: no connection to " + _elsewhere.value_or(_address).ToString());
        const bool isLinkGood = _link && why == RoomAnswer::Abandoned && _state != RoomClientState::Connecting;
        Leave(why);
        EndStay(why);
        if (isLinkGood) {
            _link->Leave();
            _leavingLinks.push_back(std::move(_link));
        }
        _link.reset();
        _state = RoomClientState::Disconnected;
        _isOffline = _isLoginDue = _isLoginSent = _isLinkCut = false;
        ++_chapter;
        AnnounceEnd([why](RoomListener& listener) { listener.OnDisconnected(why); });
    }

    void GoOffline() {
        End(RoomAnswer::Abandoned);
        _isOffline = true;
        _state = RoomClientState::Ready;
        Announce(&RoomListener::OnReady);
    }

    // Rooms.

    Task<RoomAnswer> Create(const Room& room) {
        if (!_isOffline) return Enter(CreateRoomMessage{0, room.Name, room.Capacity, room.IsVisible, room.Properties});
        EndStay(RoomAnswer::Abandoned);
        _state = RoomClientState::EnteringRoom;
        auto answer = StartRequest();
        _offlineRoom = JoinedMessage{_request->Number, 1, room};
        _offlineRoom->State.IsOpen = true;
        _offlineRoom->State.Players = {{1, _login.UserId, _nickname, _properties}};
        return answer;
    }

    template <class Message>
    Task<RoomAnswer> Enter(Message message) {
        CheckLimits(message);
        if (_isOffline) return TaskFromResult(RoomAnswer::NoSuchRoom);
        if (_state == RoomClientState::Disconnected || _state == RoomClientState::Connecting)
            return TaskFromResult(RoomAnswer::NotConnected);
        EndStay(RoomAnswer::Abandoned);
        _state = RoomClientState::EnteringRoom;
        auto answer = StartRequest();
        message.Request = _request->Number;
        Send(message);
        return answer;
    }

    void Leave(RoomAnswer why) {
        if (_state != RoomClientState::EnteringRoom && _state != RoomClientState::InRoom) return;
        Send(LeaveRoomMessage());
        EndStay(why);
    }

    void Raise(uint8_t code, std::string payload, bool isCached) {
        if (!_room) return;
        const RaiseEventMessage message{code, isCached, std::move(payload)};
        CheckLimits(message);
        Send(message);
    }

    void Clear(uint8_t code) {
        if (_room) Send(ClearEventsMessage{code});
    }

    Task<bool> Delivery() const { return _link ? _link->Delivery() : TaskFromResult(true); }

    void SetFlag(bool Room::* flag, bool value) {
        if (!_room || !IsMaster()) return;
        *_room.*flag = value;
        Send(RoomFlagsMessage{_room->IsOpen, _room->IsVisible});
    }

    // This player.

    void SetNickname(const std::string& nickname) {
        _nickname = Shorten(nickname, RoomLimits::NameBytes);
        PublishProfile();
    }

    void SetProperties(RoomProperties properties) {
        properties.merge(RoomProperties(_properties));
        CheckLimits(ProfileMessage{_nickname, properties});
        _properties = std::move(properties);
        PublishProfile();
    }

    // State.

    RoomClientState State() const { return _state; }
    bool IsOffline() const { return _isOffline; }
    bool IsLinkCut() const { return _isLinkCut; }
    const Room* CurrentRoom() const { return _room ? &*_room : nullptr; }
    const RoomPlayer* Me() const { return _room ? _room->FindPlayer(_me) : nullptr; }
    bool IsMaster() const { return !_room || _room->Players.front().Number == _me; }

private:
    struct Request {
        int Number;
        double TimeLeft;
        TaskCompletionSource<RoomAnswer> Answer;
    };

    // What the others in the room have heard before this player came in.
    struct MissedEvents {
        int Left = 0;  // that are still on their way
        size_t Bytes = 0;
        std::vector<RoomEvent> Heard;
    };

    // Something to tell those who listened when it happened. What belongs to a chapter is dropped when that ends.
    struct News {
        std::function<void(RoomListener&)> Tell;
        uint64_t ListenersBefore;
        std::optional<int> Chapter;
    };

    void Announce(std::function<void(RoomListener&)> tell) {
        _news.push_back({std::move(tell), _nextListener, _chapter});
    }
    void AnnounceEnd(std::function<void(RoomListener&)> tell) {
        _news.push_back({std::move(tell), _nextListener, std::nullopt});
    }

    void TellNews() {
        while (!_news.empty()) {
            const News news = std::move(_news.front());
            _news.pop_front();
            const auto isOutdated = [&] { return news.Chapter && news.Chapter != _chapter; };
            auto next = _listeners.begin();
            while (next != _listeners.end() && next->first < news.ListenersBefore && !isOutdated()) {
                const auto [number, listener] = *next;
                Guarded("room listener", [&] { news.Tell(*listener); });
                next = _listeners.upper_bound(number);
            }
        }
    }

    // For as long as there is something to do, and gives the time that is left. Whoever waits for an answer acts on it
    // before more news is read: the room that they have just entered may be lost with the next message.
    double UseNetwork(double longest) {
        _io.restart();
        _hasAnswered = false;
        const double end = SecondsAtWork() + longest;
        while (!_hasAnswered && _io.poll_one() && SecondsAtWork() < end) continue;
        return end - SecondsAtWork();
    }

    Task<RoomAnswer> StartRequest() {
        _request = Request{++_requests, LongestWaitForAnswer, {}};
        return _request->Answer.GetTask();
    }

    void AnswerRequest(RoomAnswer answer) {
        if (!_request) return;
        std::exchange(_request, std::nullopt)->Answer.TrySetResult(answer);
        _hasAnswered = true;
    }

    void LetTimePass() {
        const bool isPause = _isLinkCut && _isPatient;
        if (!isPause) _request->TimeLeft -= std::min<double>(Clock::Instance().RealDeltaTime(), LongestFrame);
        if (_request->TimeLeft <= 0) GiveUpRequest();
    }

    void GiveUpRequest() {
        if (_state == RoomClientState::Connecting)
            End(RoomAnswer::TimedOut);
        else
            Leave(RoomAnswer::TimedOut);
    }

    // Ends the stay in a room, or the way into one.
    void EndStay(RoomAnswer why) {
        AnswerRequest(why);
        _offlineRoom.reset();
        if (_state == RoomClientState::EnteringRoom || _state == RoomClientState::InRoom)
            _state = RoomClientState::Ready;
        if (!_room) return;
        _room.reset();
        ++_chapter;
        AnnounceEnd(&RoomListener::OnLeftRoom);
    }

    template <class Message>
    void Send(const Message& message) {
        if (_link) _link->Send(EncodeMessage(message));
    }

    void PublishProfile() {
        if (_room) {
            const RoomPlayer me = DescribeMe();
            if (_isOffline) Announce([me](RoomListener& listener) { listener.OnPlayerChanged(me); });
        }
        if (_isLoginSent) Send(ProfileMessage{_nickname, _properties});
    }

    // What this player says of themselves is newer here than what the server knows.
    const RoomPlayer& DescribeMe() {
        auto& me = *_room->FindPlayer(_me);
        me.Nickname = _nickname;
        me.Properties = _properties;
        return me;
    }

    // A player's new login ends their older links. Those have first to deliver what is left, such as the last move of a
    // game that the player has finished and left during an outage.
    void SeeOffLinks() {
        std::erase_if(_leavingLinks, [](const auto& link) { return link->IsOver(); });
        for (const auto& link : _leavingLinks) link->Step();
        const auto isInTheWay = [&](const auto& link) { return link->Address() == _link->Address(); };
        if (_isLoginDue && std::ranges::none_of(_leavingLinks, isInTheWay)) LogIn();
    }

    void LogIn() {
        _isLoginDue = false;
        _login.Nickname = _nickname;
        _login.Properties = _properties;
        Send(_login);
        _isLoginSent = true;
    }

    void OnOpened() override {
        _isLoginDue = true;
        SeeOffLinks();
        Announce(&RoomListener::OnConnected);
        TellNews();
    }

    void OnSilence(bool isSilent) override {
        _isLinkCut = isSilent;
        Announce(&RoomListener::OnLinkChanged);
    }

    void OnLost(RoomAnswer why) override {
        End(why);
        TellNews();
    }

    void OnMessage(std::string_view bytes) override {
        const bool isSound = Guarded("message of the room service", [&] {
            std::visit([&](auto&& message) { Receive(std::move(message)); }, DecodeMessage<ServerMessage>(bytes));
        });
        if (!isSound) End(RoomAnswer::LinkLost);
        TellNews();
    }

    void Receive(const WelcomeMessage&) {
        if (_state != RoomClientState::Connecting) return;
        _state = RoomClientState::Ready;
        Announce(&RoomListener::OnReady);
        AnswerRequest(RoomAnswer::Done);
    }

    void Receive(const RefusedMessage& message) {
        if (_state == RoomClientState::Connecting) return End(message.Reason);
        if (IsAwaited(message.Request)) EndStay(message.Reason);
    }

    void Receive(JoinedMessage message) {
        if (!IsAwaited(message.Request)) return;
        if (!message.State.FindPlayer(message.Me)) throw JsonError("a room without this player");
        if (message.State.Players.size() > message.State.Capacity) throw JsonError("more players than seats");
        if (message.MissedEvents > int(RoomLimits::CachedEvents)) throw JsonError("more events than a room can keep");
        _room = std::move(message.State);
        _me = message.Me;
        DescribeMe();
        _missedEvents = {.Left = message.MissedEvents};
        _state = RoomClientState::InRoom;
        Announce(&RoomListener::OnJoinedRoom);
        if (_missedEvents.Left == 0) AnswerRequest(RoomAnswer::Done);
    }

    void Receive(const PlayerEnteredMessage& message) {
        if (!_room || _room->FindPlayer(message.Player.Number)) return;
        if (_room->IsFilled()) throw JsonError("more players than seats");
        _room->Players.push_back(message.Player);
        Announce([player = message.Player](RoomListener& listener) { listener.OnPlayerEntered(player); });
    }

    void Receive(const PlayerLeftMessage& message) {
        const auto* leaver = FindOther(message.Number);
        if (!leaver) return;
        const RoomPlayer player = *leaver;
        std::erase_if(_room->Players, [&](const RoomPlayer& other) { return other.Number == player.Number; });
        Announce([player](RoomListener& listener) { listener.OnPlayerLeft(player); });
    }

    void Receive(const PlayerChangedMessage& message) {
        if (!_room) return;
        if (auto* other = FindOther(message.Player.Number)) *other = message.Player;
        if (const auto* player = _room->FindPlayer(message.Player.Number))
            Announce([player = *player](RoomListener& listener) { listener.OnPlayerChanged(player); });
    }

    void Receive(const RoomFlagsMessage& message) {
        if (!_room) return;
        _room->IsOpen = message.IsOpen;
        _room->IsVisible = message.IsVisible;
        Announce(&RoomListener::OnRoomChanged);
    }

    void Receive(EventMessage message) {
        if (!_room) return;
        RoomEvent event{message.Code, std::move(message.Payload), message.SenderId, message.WasSenderMaster};
        _missedEvents.Left > 0 ? CatchUp(std::move(event)) : AnnounceEvent(std::move(event));
    }

    void AnnounceEvent(RoomEvent event) {
        Announce([event = std::move(event)](RoomListener& listener) { listener.OnEvent(event); });
    }

    // Nobody may act on what was so long ago: all that was missed is told at once, however slowly it comes in.
    void CatchUp(RoomEvent event) {
        _missedEvents.Bytes += event.SenderId.size() + event.Payload.size();
        if (_missedEvents.Bytes > RoomLimits::CachedBytes) throw JsonError("more than a room can keep");
        _missedEvents.Heard.push_back(std::move(event));
        if (--_missedEvents.Left > 0) return;
        for (RoomEvent& missed : std::exchange(_missedEvents, {}).Heard) AnnounceEvent(std::move(missed));
        AnswerRequest(RoomAnswer::Done);
    }

    bool IsAwaited(int request) const { return _state == RoomClientState::EnteringRoom && _request->Number == request; }

    RoomPlayer* FindOther(int number) { return _room && number != _me ? _room->FindPlayer(number) : nullptr; }

    boost::asio::io_context _io{1};
    ServerAddress _address;
    std::optional<ServerAddress> _elsewhere;  // where this connection leads, if not there
    std::unique_ptr<RoomLink> _link;
    std::vector<std::unique_ptr<RoomLink>> _leavingLinks;
    LoginMessage _login;
    std::string _nickname;
    RoomProperties _properties;

    RoomClientState _state = RoomClientState::Disconnected;
    bool _isOffline = false;
    bool _isLoginDue = false;
    bool _isLoginSent = false;
    bool _isLinkCut = false;
    bool _isPatient = false;
    std::optional<Request> _request;  // while connecting and on the way into a room
    int _requests = 0;
    bool _hasAnswered = false;                  // in this frame
    double _networkTime = MostNetworkTime;      // that is left
    std::optional<JoinedMessage> _offlineRoom;  // entered in the next frame
    std::optional<Room> _room;
    MissedEvents _missedEvents;
    int _me = 0;

    std::map<uint64_t, RoomListener*> _listeners;
    uint64_t _nextListener = 0;
    std::deque<News> _news;
    int _chapter = 0;
};

RoomClient& RoomClient::Instance() { return Singletons::Get<RoomClient>(); }

RoomClient::RoomClient() : _implementation(std::make_shared<Implementation>()) {
    FrameLoop::Instance().AddStep(FramePhase::Posted, [weak = std::weak_ptr(_implementation)] {
        if (const auto self = weak.lock()) self->Step();
    });
}

RoomClient::~RoomClient() {
    _implementation->RemoveAll();
    _implementation->TakeLeave();
}

void RoomClient::AddListener(RoomListener& listener) { _implementation->Add(listener); }
void RoomClient::RemoveListener(RoomListener& listener) { _implementation->Remove(listener); }

void RoomClient::SetServer(ServerAddress address) { _implementation->SetAddress(std::move(address)); }
const ServerAddress& RoomClient::Server() const { return _implementation->Address(); }
Task<RoomAnswer> RoomClient::Connect(const RoomLogin& login) { return _implementation->Connect(login); }
Task<RoomAnswer> RoomClient::CreateRoom(const Room& room) { return _implementation->Create(room); }
Task<RoomAnswer> RoomClient::JoinRoom(const std::string& name) {
    return _implementation->Enter(JoinRoomMessage{0, name});
}
Task<RoomAnswer> RoomClient::JoinRandomRoom(const RoomProperties& expected, uint8_t capacity) {
    return _implementation->Enter(JoinRandomRoomMessage{0, expected, capacity});
}
void RoomClient::LeaveRoom() { _implementation->Leave(RoomAnswer::Abandoned); }
void RoomClient::Disconnect() { _implementation->End(RoomAnswer::Abandoned); }
void RoomClient::GoOffline() { _implementation->GoOffline(); }

RoomClientState RoomClient::State() const { return _implementation->State(); }
bool RoomClient::IsOffline() const { return _implementation->IsOffline(); }
bool RoomClient::IsLinkCut() const { return _implementation->IsLinkCut(); }
bool RoomClient::IsConnectedAndReady() const {
    const bool isReady = State() == RoomClientState::Ready || State() == RoomClientState::InRoom;
    return isReady && !IsOffline();
}

const Room* RoomClient::CurrentRoom() const { return _implementation->CurrentRoom(); }
const RoomPlayer* RoomClient::Me() const { return _implementation->Me(); }
bool RoomClient::IsMaster() const { return _implementation->IsMaster(); }

void RoomClient::RaiseEvent(uint8_t code, std::string payload, bool isCached) {
    _implementation->Raise(code, std::move(payload), isCached);
}
void RoomClient::ClearCachedEvents(uint8_t code) { _implementation->Clear(code); }
Task<bool> RoomClient::Delivery() const { return _implementation->Delivery(); }
void RoomClient::SetRoomOpen(bool isOpen) { _implementation->SetFlag(&Room::IsOpen, isOpen); }
void RoomClient::SetRoomVisible(bool isVisible) { _implementation->SetFlag(&Room::IsVisible, isVisible); }
void RoomClient::SetNickname(const std::string& nickname) { _implementation->SetNickname(nickname); }
void RoomClient::SetPlayerProperties(const RoomProperties& properties) { _implementation->SetProperties(properties); }

}  // namespace Engine
