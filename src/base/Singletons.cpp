/*
 * Keeps the reset functions of the singletons and runs them last in, first out.
 */
#include "base/Singletons.h"

#include <vector>

namespace Engine {

namespace {

std::vector<std::function<void()>>& Resets() {
    static auto* resets = new std::vector<std::function<void()>>;
    return *resets;
}

}  // namespace

void Singletons::OnClear(std::function<void()> reset) { Resets().push_back(std::move(reset)); }

void Singletons::Clear() {
    while (!Resets().empty()) {
        // Taken out before it runs, since a reset may register another.
        const auto reset = std::move(Resets().back());
        Resets().pop_back();
        reset();
    }
}

}  // namespace Engine
