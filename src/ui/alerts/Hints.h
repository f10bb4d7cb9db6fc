#pragma once

#include "mvc/Outcome.h"

namespace velmora {

// Returns the text that tells the user of a failure. It may contain markup, which an AlertView would show as plain
// text. It is the first of these that is not empty:
// - the failure's own text, which often comes from the server
// - `screensWords`, unless the app has to reconnect: the user must then be told of that
// - the usual text for the failure's code
QString textOf(const Failure& failure, const QString& screensWords = {});

// Show the result of the user's last action in the middle of the screen, which closes all open pop-ups. If the result
// comes late, and the user is busy or has left the app, show it at the top, where it does not interrupt them.
void showSuccess(const QString& text);
void showWarning(const QString& text);
// Shows a warning until something closes it, such as a tap, or until you release the returned handle. `gone` is called
// then. If the user is busy, shows a passing hint instead: returns null, and never calls `gone`.
std::shared_ptr<const QString> showLasting(const QString& text, std::function<void()> gone = {});
// Shows a text at the top of the screen for a short time, without interrupting the user. Use it for news that the user
// is not waiting for, such as the late result of an earlier request.
void showPassingHint(const QString& text, bool isDone);

}  // namespace velmora
