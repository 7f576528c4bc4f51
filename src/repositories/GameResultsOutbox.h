// Game results on their way to the cloud. Where it can't be reached they are kept, also when the game is closed
// meanwhile, and sent again until they have arrived. Each has an id by which the cloud counts it only once.
#pragma once

#include <optional>
#include <vector>

#include "base/Task.h"
#include "cloud/CloudForms.h"

namespace Tavrinomek::Common {

struct DominoesCloudServices;

class GameResultsOutbox final : public std::enable_shared_from_this<GameResultsOutbox> {
public:
    static GameResultsOutbox& Instance();

    GameResultsOutbox();
    explicit GameResultsOutbox(DominoesCloudServices& cloud) : _cloud(cloud) {}

    // Whether the cloud has taken it at once. The delivery tells whether the room knows the end of the game. These two
    // never fail.
    Task<bool> Send(SendGameResultForm result, Task<bool> delivery);
    Task<> SendKept();  // what is left of earlier games

    // The result of the running game, should nothing more be heard of it because the player has closed it.
    void SetLossByLeaving(std::optional<SendGameResultForm> loss);

private:
    // Failed: the cloud answers, but can't take this one now.
    enum class Answer { Taken, Refused, Failed, None };

    Task<Answer> Deliver(std::string id, SendGameResultForm result, int64_t endedAt);
    Task<> KeepTrying();

    DominoesCloudServices& _cloud;
    bool _isTrying = false;
    std::string _lossByLeaving;  // its id, while the game is running
};

}  // namespace Tavrinomek::Common
