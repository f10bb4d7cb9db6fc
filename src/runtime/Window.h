#pragma once

#include <QtWidgets/QWidget>

#include "runtime/Stage.h"

namespace velmora {

// The window that shows a stage and gives it the mouse as a finger, and the keys: Escape is the device's back key, F1
// its menu key. Native text fields and web pages lie in it as child widgets.
class Window : public QWidget {
 public:
  explicit Window(const std::shared_ptr<Stage>& stage);
  ~Window() override;

  // What the close button of its frame does. Without it the window closes.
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
  std::optional<qint64> apart_;  // the clock of the events from ours
  QMetaObject::Connection activation_;
};

}  // namespace velmora
