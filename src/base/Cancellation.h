// Cooperative cancellation: whoever starts an operation keeps the source, the operation asks the token.
#pragma once

#include <memory>
#include <stdexcept>
#include <vector>

namespace Engine {

// What a cancelled operation ends with.
struct OperationCancelled : std::runtime_error {
    OperationCancelled() : std::runtime_error("The operation was cancelled.") {}
};

// Tells whether an operation should end. Stays readable after its source is gone; one without a source never cancels.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const;
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw OperationCancelled();
    }

private:
    friend class CancellationSource;
    struct State {
        bool IsCancelled = false;
        std::vector<std::shared_ptr<const State>> Parents;
    };
    static bool IsCancelled(const State& state);

    std::shared_ptr<const State> _state;
};

class CancellationSource {
public:
    CancellationSource() : _state(std::make_shared<CancellationToken::State>()) {}

    // Cancelled as soon as one of the tokens is.
    static CancellationSource LinkedTo(const std::vector<CancellationToken>& tokens);

    void Cancel() { _state->IsCancelled = true; }
    CancellationToken Token() const;

private:
    std::shared_ptr<CancellationToken::State> _state;
};

}  // namespace Engine
