// Exists only because the precompiled header has to belong to a library.
