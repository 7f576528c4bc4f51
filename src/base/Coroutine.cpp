/*
 * Keeps the coroutines in a doubly linked list that runs through the objects themselves, so
 * leaving it needs no search.
 */
#include "base/Coroutine.h"

namespace Engine {

FreeCoroutine* FreeCoroutine::s_first = nullptr;
bool FreeCoroutine::s_isDestroyingAll = false;

void FreeCoroutine::DestroyAll() {
    s_isDestroyingAll = true;
    while (s_first) s_first->_handle.destroy();
    s_isDestroyingAll = false;
}

FreeCoroutine::FreeCoroutine() : _next(s_first) {
    if (_next) _next->_previous = this;
    s_first = this;
}

// The loop in DestroyAll ends only because each destroyed entry unlinks itself here.
FreeCoroutine::~FreeCoroutine() {
    (_previous ? _previous->_next : s_first) = _next;
    if (_next) _next->_previous = _previous;
}

}  // namespace Engine
