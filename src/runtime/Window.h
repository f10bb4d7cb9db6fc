#pragma once

#include <QtWidgets/QWidget>

#include "runtime/Stage.h"

namespace velmora {

// The desktop window that shows a stage. The mouse acts as a finger, Escape as a phone's back key, and F1 as its menu
// key. Native text fields and web pages are child widgets of the window.
class Window : public QWidget {
 public:
  explicit Window(const std::shared_ptr<Stage>& stage);
  ~Window() override;

  // Called in place of closing the window when the user clicks its close button. If it is not set, the window closes.
  std::function<void()> onClose;

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;
  void showEvent(QShowEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void contextMenuEvent(QContextMenuEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;
  void closeEvent(QCloseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  bool focusNextPrevChild(bool next) override;

 private:
  QRegion takeChanges();
  int ageOf(const QMouseEvent& touch);

  std::shared_ptr<Stage> stage_;
  std::optional<qint64> apart_;  // the app's clock minus the clock of the mouse events; nullopt before the first event
  QMetaObject::Connection activation_;
};

}  // namespace velmora
