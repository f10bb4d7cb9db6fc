#include "platform/desktop/DesktopWindow.h"

#include <QtGui/QIcon>
#include <QtGui/QScreen>

#include "runtime/Assets.h"

namespace velmora {
namespace {

// Space for the usual title bar and borders of a window. The desktop tells their real size only once the window is
// open.
constexpr QMargins WINDOW_FRAME{4, 40, 4, 8};

QPointer<QWidget> openWindow;

}  // namespace

QSize DesktopWindow::room() {
  return QGuiApplication::primaryScreen()->availableSize().shrunkBy(WINDOW_FRAME);
}

void DesktopWindow::open(QWidget& window, const QSize& least) {
  openWindow = &window;
  QApplication::setWindowIcon(QIcon(Assets::file("res/appIcon.png")));
  const QSize size = window.size().boundedTo(room());
  window.setMinimumSize(least.boundedTo(size));
  window.resize(size);
  window.show();
}

void DesktopWindow::raise() {
  if (!openWindow) return;
  openWindow->setWindowState(openWindow->windowState() & ~Qt::WindowMinimized);
  openWindow->raise();
  openWindow->activateWindow();
}

}  // namespace velmora
