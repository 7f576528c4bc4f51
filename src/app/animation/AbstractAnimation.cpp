#include "app/animation/AbstractAnimation.h"

namespace Tavrinomek::Core {

void AbstractAnimation::Play(Callback callback) {
    WithOnCompleteCallback(std::move(callback));
    Play();
}

void AbstractAnimation::Restart() {
    StopIfPlaying();
    Play();
}

void AbstractAnimation::PlayIfNotStarted() {
    if (!IsPlaying()) Play();
}

void AbstractAnimation::PlayIfNotStarted(Callback callback) {
    if (!IsPlaying()) Play(std::move(callback));
}

void AbstractAnimation::StopIfPlaying() {
    if (IsPlaying()) Stop();
}

void AbstractAnimation::SetPlaying(bool isPlaying) { isPlaying ? PlayIfNotStarted() : StopIfPlaying(); }

}  // namespace Tavrinomek::Core
