/*
 * Answers by walking from a token's state up through the states it is linked to, so cancelling a
 * source touches its own flag alone.
 */
#include "base/Cancellation.h"

namespace Engine {

bool CancellationToken::IsCancelled() const { return _state && IsCancelled(*_state); }

bool CancellationToken::IsCancelled(const State& state) {
    return state.IsCancelled || std::any_of(state.Parents.begin(), state.Parents.end(),
                                            [](const auto& parent) { return IsCancelled(*parent); });
}

CancellationSource CancellationSource::LinkedTo(const std::vector<CancellationToken>& tokens) {
    CancellationSource source;
    // A token without a source can never cancel, so it adds no parent.
    for (const auto& token : tokens)
        if (token._state) source._state->Parents.push_back(token._state);
    return source;
}

CancellationToken CancellationSource::Token() const {
    CancellationToken token;
    token._state = _state;
    return token;
}

}  // namespace Engine
