#include "ui/alerts/Hints.h"

#include "model/UserSession.h"
#include "runtime/Stage.h"
#include "runtime/TextField.h"
#include "runtime/UserInput.h"
#include "text/RichText.h"
#include "ui/alerts/HintText.h"
#include "ui/alerts/OnceRead.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/alerts/UserActivity.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ResultResource.h"

namespace velmora {

namespace {

// Shows the result of an action in the middle of the screen. If the result comes late, and the user is busy or has left
// the app, shows it at the top, where it does not interrupt them.
void answer(const QString& text, bool isDone) {
  if (!isHandlingUserInput() && (isUserBusy() || !ViewNavigator::instance().appIsActivate))
    return showPassingHint(text, isDone);
  TinyAlertView& hint = TinyAlertView::instance();
  const char* const mode = isDone ? TinyAlertMode::STATE_SUCCESS : TinyAlertMode::STATE_WARN;
  isMarkedUp(text) ? hint.showMarkedUpHint(text, mode) : hint.showHint(text, mode);
}

// The time of the last call of onceRead(), in Clock::ticks(). The user may still be reading the text that was shown
// then.
qint64 toldAt = 0;

void noteOnceRead(std::function<void()> note) {
  constexpr qint64 READING_MS = 2000;
  callLater(READING_MS, [note = std::move(note)] {
    const bool isReading = Clock::instance().ticks() - toldAt < READING_MS || !ApplicationInfo::stage() ||
                           !ViewNavigator::instance().appIsActivate || PassingHint::instance().stage();
    isReading ? noteOnceRead(note) : note();
  });
}

}  // namespace

QString textOf(const Failure& failure, const QString& screensWords) {
  const bool isUnsent = failure.code == ResultCode::FAIL_OFFLINE || failure.code == ResultCode::FAIL_RECONNECT;
  const QString usual = ResultResource::getString(failure.code);
  for (const QString& text : {failure.text.trimmed(), isUnsent ? usual : screensWords, usual})
    if (!(isMarkedUp(text) ? RichText::fromHtml(text).characters.trimmed() : text).isEmpty()) return text;
  return ResultResource::getString(ResultCode::FAIL_SERVER);
}

void showSuccess(const QString& text) {
  answer(text, true);
}

void showWarning(const QString& text) {
  answer(text, false);
}

std::shared_ptr<const QString> showLasting(const QString& text, std::function<void()> gone) {
  constexpr double UNTIL_TAPPED = 1e9;
  if (isUserBusy()) return showPassingHint(text, false), nullptr;
  TinyAlertView& hint = TinyAlertView::instance();
  hint.showHint(text, TinyAlertMode::STATE_WARN, UNTIL_TAPPED);
  // The first tap closes the hint. This call prevents that further taps in the same place hit the screen below: they
  // are ignored until the user has paused for a second. Pass the parent, since it receives the taps on the hint.
  setPendingQuestion(hint.parent());
  static const QString* shown = nullptr;
  static const Subscription merchantGone = UserSession::instance().onEnd([] {
    if (shown) TinyAlertView::instance().closeHint();
  });
  shown = new QString(text);
  hint.onceGone = [gone = std::move(gone)] {
    shown = nullptr;
    if (gone) gone();
  };
  return {shown, [](const QString* text) {
            if (text == shown) TinyAlertView::instance().closeHint();
            delete text;
          }};
}

void showPassingHint(const QString& text, bool isDone) {
  PassingHint::instance().tell(text, isDone);
}

void onceRead(std::function<void()> note) {
  toldAt = Clock::instance().ticks();
  noteOnceRead(std::move(note));
}

bool isTyping() {
  const Stage* const stage = ApplicationInfo::stage();
  const auto* const field = stage ? dynamic_cast<const TextField*>(stage->focus()) : nullptr;
  return field && ViewNavigator::instance().isSeen(*field);
}

bool isUserBusy(const Element* screen) {
  const Stage* const stage = ApplicationInfo::stage();
  if (!stage) return false;
  const bool isThere = !screen || ViewNavigator::instance().isInFront(*screen);
  const TinyAlertView& hint = TinyAlertView::instance();
  return (isThere && (isTyping() || isPressed(*stage))) ||
         PopUpManager::getInstance().numWindows() > (screen ? hint.showing() : hint.isBusy());
}

std::function<bool()> makeIdleCheck() {
  // Compares how many screens were opened, and not which screen is in front: while the user waits, a screen such as a
  // pay page may close by itself.
  return [since = userActionCount(), opened = ViewNavigator::instance().opened()] {
    return userActionCount() == since && !isUserBusy() && ViewNavigator::instance().opened() == opened;
  };
}

void onceUserIdle(std::function<void()> ask) {
  constexpr qint64 LOOK_AGAIN_MS = 500;
  isUserBusy() ? callLater(LOOK_AGAIN_MS, [ask = std::move(ask)] { onceUserIdle(ask); }) : ask();
}

}  // namespace velmora
