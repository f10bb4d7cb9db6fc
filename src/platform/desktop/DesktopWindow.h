#pragma once

#include <QtCore/QSize>

class QWidget;

namespace velmora {

class DesktopWindow {
 public:
  // Returns the greatest window size that fits on the screen together with the window's frame.
  static QSize room();
  // Shows the window with the app's icon, no larger than room(). The user cannot make it smaller than `least`, unless
  // the screen is too small for that size.
  static void open(QWidget& window, const QSize& least);
  // Brings the open window to the front, also from a minimised state.
  static void raise();
};

}  // namespace velmora
