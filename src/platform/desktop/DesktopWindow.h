#pragma once

#include <QtCore/QSize>

class QWidget;

namespace velmora {

// The app's window among the others on a desktop.
class DesktopWindow {
 public:
  // The greatest size that the desktop shows whole, with the frame around it.
  static QSize room();
  // Shows the window under the app's icon, no larger than room(). It can be dragged down to the least size.
  static void open(QWidget& window, const QSize& least);
  // Brings the open window before the merchant, as a phone does with an app that is called for.
  static void raise();
};

}  // namespace velmora
