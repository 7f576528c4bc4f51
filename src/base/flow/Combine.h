// Sources made of several others, shared by several receivers, or made of a function.
#pragma once

#include <tuple>

#include "base/flow/DataSource.h"

namespace Engine {

namespace Detail {

// Subscribes to all sources in their order. `slots` keeps what they sent, one slot each; `receive(slots, slot, value,
// relay)` runs for every value.
template <class Result, class Slots, class Receive, class... Ts>
Flow<Result> Combined(Receive receive, const ISource<Ts>&... sources) {
    return Flow<Result>([receive, upstreams = std::tuple(sources.Connector()...)](const Receiver<Result>& receiver) {
        const auto relay = std::make_shared<Relay>(receiver);
        const auto slots = std::make_shared<Slots>();
        const auto join = [&]<class T>(const SubscribeFunction<T>& upstream, auto& slot) {
            Relay::Join(relay, upstream, [slots, receive, &slot](const void* value, Relay& next) {
                receive(*slots, slot, *static_cast<const T*>(value), RelayOf<Result>(next));
            });
        };
        [&]<size_t... I>(std::index_sequence<I...>) {
            (join(std::get<I>(upstreams), std::get<I>(*slots)), ...);
        }(std::index_sequence_for<Ts...>());
        return Relay::SubscriptionOf(relay);
    });
}

}  // namespace Detail

// Once every source has sent something: `combine` of the latest values, in the order of the sources, whenever one
// sends.
//
//     CombineLatest([](const GameState& state, const Players& players) { ... }, game.State(), game.Players())
template <class Combine, class... Ts>
auto CombineLatest(Combine combine, const ISource<Ts>&... sources) {
    using Result = std::decay_t<std::invoke_result_t<Combine&, const Ts&...>>;
    using Latest = std::tuple<std::optional<Ts>...>;
    const auto receive = [combine](Latest& latest, auto& slot, const auto& value, RelayOf<Result> next) {
        slot = value;
        std::apply(
            [&](const std::optional<Ts>&... values) {
                if ((values.has_value() && ...)) next.Pass(std::invoke(combine, *values...));
            },
            Latest(latest));
    };
    return Detail::Combined<Result, Latest>(receive, sources...);
}

// `combine` of the first values of all sources, then of the second ones, and so on.
template <class Combine, class... Ts>
auto Zip(Combine combine, const ISource<Ts>&... sources) {
    using Result = std::decay_t<std::invoke_result_t<Combine&, const Ts&...>>;
    using Queues = std::tuple<std::deque<Ts>...>;
    const auto receive = [combine](Queues& waiting, auto& queue, const auto& value, RelayOf<Result> next) {
        queue.push_back(value);
        std::apply(
            [&](std::deque<Ts>&... queues) {
                if ((queues.empty() || ...)) return;
                const std::tuple<Ts...> oldest(queues.front()...);
                (queues.pop_front(), ...);
                next.Pass(std::apply(combine, oldest));
            },
            waiting);
    };
    return Detail::Combined<Result, Queues>(receive, sources...);
}

// One subscription above, shared by any number of receivers; each new one gets the latest value at once. The source
// above is joined with the first receiver and left with Dispose only.
template <class T>
class PublishSource final : public ISource<T>, public IDisposable {
public:
    explicit PublishSource(const ISource<T>& source) : _shared(std::make_shared<Shared>(source.Connector())) {}

    // No subscription once the source is disposed.
    Subscription Subscribe(Receiver<T> receiver) const override { return Connector()(std::move(receiver)); }
    SubscribeFunction<T> Connector() const override {
        return [shared = _shared](Receiver<T> receiver) -> Subscription {
            if (shared->IsDisposed) return nullptr;
            if (!shared->Upstream) {
                const auto publish = [source = shared->Publisher](const T& value) { source->Accept(value); };
                shared->Upstream = shared->Original(Bind(publish));
            }
            return shared->Publisher->Subscribe(std::move(receiver));
        };
    }

    void Dispose() override {
        if (!_shared->Upstream) return;
        std::exchange(_shared->Upstream, nullptr)->Dispose();
        _shared->IsDisposed = true;
    }

private:
    struct Shared {
        explicit Shared(SubscribeFunction<T> original) : Original(std::move(original)) {}

        const SubscribeFunction<T> Original;
        const std::shared_ptr<DataSource<T>> Publisher = std::make_shared<DataSource<T>>();
        Subscription Upstream;
        bool IsDisposed = false;
    };
    const std::shared_ptr<Shared> _shared;
};

template <class T>
PublishSource<T> Publish(const ISource<T>& source) {
    return PublishSource<T>(source);
}

// A source made of a function: for every subscriber it runs anew, with a callback to push the values into.
template <class T>
class DataSourceFlow final : public ISource<T> {
public:
    using Callback = std::function<void(const T&)>;

    explicit DataSourceFlow(std::function<void(Callback)> emitter) : _emitter(std::move(emitter)) {}

    Subscription Subscribe(Receiver<T> receiver) const override { return Connector()(std::move(receiver)); }
    SubscribeFunction<T> Connector() const override {
        return [emitter = _emitter](Receiver<T> receiver) {
            const auto relay = std::make_shared<Relay>(receiver);
            if (emitter) emitter([relay](const T& value) { relay->Pass(&value); });
            return Relay::SubscriptionOf(relay);
        };
    }

private:
    std::function<void(Callback)> _emitter;
};

}  // namespace Engine
