// Games between two people, as the cloud has booked them. Both report the same game, and what they say must agree: it
// counts as whoever stayed at the table has seen it.
#pragma once

#include "cloud/CloudForms.h"
#include "server/cloud/CloudRequest.h"

namespace Tavrinomek::Common {

class Matches {
public:
    explicit Matches(CloudDatabase& database) : _database(database) {}

    // Whether this report is news, to be counted. Refuses one that contradicts what is booked, and for the time being
    // one that nobody else can confirm yet.
    bool Book(const Caller& caller, const SendGameResultForm& form);

private:
    CloudDatabase& _database;
};

}  // namespace Tavrinomek::Common
