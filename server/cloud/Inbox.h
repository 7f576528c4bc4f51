// News for the players, kept until they have read them.
#pragma once

#include "cloud/CloudForms.h"
#include "server/cloud/CloudRequest.h"

namespace Tavrinomek::Common {

class Inbox {
public:
    explicit Inbox(CloudDatabase& database) : _database(database) {}

    void Add(const Caller& caller, MessageData message);  // gets an id and the time
    MessagesData GetMessages(const Caller& caller, const GetInboxForm& form) const;
    void MarkAsRead(const Caller& caller, const ReadMessagesForm& form);

private:
    CloudDatabase& _database;
};

}  // namespace Tavrinomek::Common
