// How many players have made more points than somebody. All are counted once, when the server starts; from then on the
// database keeps count with each change, in narrow and in wider ranges of points. So the answer is the sum of a few
// ranges, however many players there are.
#pragma once

#include "storage/database/SqlDatabase.h"

namespace Tavrinomek::Common {

class ScoreCounts {
public:
    explicit ScoreCounts(SqlDatabase& database);  // with the table STATISTICS

    int64_t CountAbove(int32_t score) const;

private:
    SqlDatabase& _database;
};

}  // namespace Tavrinomek::Common
