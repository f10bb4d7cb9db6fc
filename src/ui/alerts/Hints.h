#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// What the merchant reads about a failure: the server's own words, else the screen's, else the usual ones for its code.
QString textOf(const Failure& failure, const QString& screensWords = {});

// A plain text as the app's hint.
void showSuccess(const QString& text);
void showWarning(const QString& text);
// How something ended that he had set going. Of two that end at the same moment he reads both, in one hint.
void tellEnd(const QString& text, bool isDone);

}  // namespace velmora
