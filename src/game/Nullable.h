// What records with a null object derive from: `T::None()` makes one, `IsNone()` tells it from a real record.
#pragma once

namespace Tavrinomek::Common {

class Nullable {
public:
    bool IsNone() const { return _isNone; }

protected:
    template <class Record>
    static Record MakeNone() {
        Record none;
        none._isNone = true;
        return none;
    }

private:
    bool _isNone = false;
};

}  // namespace Tavrinomek::Common
