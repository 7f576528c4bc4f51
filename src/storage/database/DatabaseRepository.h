// Makes the cache ready when the game starts, and throws away pictures that nobody has needed for days.
#pragma once

namespace Tavrinomek::Common {

class IDatabaseRepository {
public:
    virtual ~IDatabaseRepository() = default;
    virtual void Initialize() = 0;
};

class DatabaseRepository : public IDatabaseRepository {
public:
    void Initialize() override;
};

}  // namespace Tavrinomek::Common
