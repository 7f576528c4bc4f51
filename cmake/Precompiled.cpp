// Only there so that the precompiled header has a home.
