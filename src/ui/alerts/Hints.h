#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// What the merchant reads about a failure: the server's own words, else the screen's, else the usual ones for its code.
// The usual ones also say that nothing has reached the server.
QString textOf(const Failure& failure, const QString& screensWords = {});

// The answer to his last tap, as the app's hint in the middle of the screen. While he types, has a finger down or has
// opened something, it passes by like any other.
void showSuccess(const QString& text);
void showWarning(const QString& text);
// A warning that stays until he taps it away, something takes its place, or its holder lets go of it: `gone` runs then.
// Null where it passes by.
std::shared_ptr<const QString> showLasting(const QString& text, std::function<void()> gone = {});
// What he does not wait for any more, such as how something ended that he had set going. It passes by: touches and keys
// go through it, no pop-up closes, and all that he has not read stays.
void showPassingHint(const QString& text, bool isDone);

}  // namespace velmora
