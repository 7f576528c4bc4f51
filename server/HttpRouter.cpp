#include "server/HttpRouter.h"

#include "base/Guard.h"

namespace Tavrinomek::Common {

HttpRouter::Response HttpRouter::Answer(const Request& request) const {
    Response answer = AnswerUndated(request);
    answer.Date = _now();
    return answer;
}

HttpRouter::Response HttpRouter::AnswerUndated(const Request& request) const {
    const auto path = request.Target.substr(0, request.Target.find('?'));
    const auto found = _functions.find(path);
    if (found == _functions.end()) return {404, "{}"};
    Response answer;
    const bool isAnswered = Guarded(path, [&] { answer = found->second(request); });
    return isAnswered ? answer : Response{500, "{}"};
}

}  // namespace Tavrinomek::Common
