#include "runtime/Composition.h"

#include <private/qinputmethod_p.h>

namespace velmora {
namespace {

constexpr std::chrono::milliseconds CHOICE_TIME{300};
// The codes of the space bar on a keyboard. An input method recognises a key by these, and not by Qt's own key code.
constexpr quint32 SPACE_SCAN_CODE = 65, SPACE_KEY_SYMBOL = 0x20;

}  // namespace

void chooseFirstCandidate(const std::function<bool()>& composing) {
  QPlatformInputContext* const method =
      QInputMethodPrivate::get(QGuiApplication::inputMethod())->platformInputContext();
  const QKeyEvent space(QEvent::KeyPress, Qt::Key_Space, {}, SPACE_SCAN_CODE, SPACE_KEY_SYMBOL, 0, " ");
  if (!method || !composing() || !method->filterEvent(&space)) return;
  for (const QDeadlineTimer deadline(CHOICE_TIME); composing() && !deadline.hasExpired(); QThread::msleep(1))
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
}

}  // namespace velmora
