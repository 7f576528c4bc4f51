#include "server/cloud/Inbox.h"

#include <algorithm>

#include "base/UniqueId.h"
#include "core/Collections.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

void Inbox::Add(const Caller& caller, MessageData message) {
    message.id = "m-" + NewUniqueId();
    message.receivedAt = caller.Now;
    _database.Messages.Insert({caller.User.UserId, message.id, message.receivedAt, ToJson(message)});
}

MessagesData Inbox::GetMessages(const Caller& caller, const GetInboxForm& form) const {
    constexpr int most = AccountLimits::MessagesAtATime;
    const int limit = form.limit > 0 ? std::min(form.limit, most) : most;
    const auto rows = SelectJoined<MessageRow>(
        _database, {&_database.Messages}, "FROM MESSAGES WHERE USER_ID = ? ORDER BY RECEIVED_AT DESC, ROWID LIMIT ?",
        {caller.User.UserId, limit});
    return {caller.User.UserId, "", MapTo(rows, [](const auto& row) { return FromJson<MessageData>(row.Message); })};
}

void Inbox::MarkAsRead(const Caller& caller, const ReadMessagesForm& form) {
    for (const auto& id : form.messageIds)
        _database.Execute("DELETE FROM MESSAGES WHERE USER_ID = ? AND ID = ?", {caller.User.UserId, id});
}

}  // namespace Tavrinomek::Common
