#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The refresh action of a row. It changes its look while it is pressed; the row listens to it and decides the rest.
class ListRefreshButton : public Group {
 public:
  ListRefreshButton();

 protected:
  void createChildren() override;
  void drawBackground(double width, double height) override;

 private:
  void onTouch(TouchEvent& event);

  bool down_ = false;
  std::shared_ptr<Label> caption_;
};

// A button with a mark that shows until the user has used the action once. Whoever carries out the action remembers
// that under the key.
class ListItemButton : public Group {
 public:
  // What the user's settings hold under a key; empty when there is nothing. The application connects it.
  inline static std::function<QString(const QString& key)> storedValue = [](const QString&) { return QString(); };

  ListItemButton();

  void checkValue(const QString& key) { key_isFristOperate = storedValue(key).isEmpty(); }

  const std::shared_ptr<Button> btn;
  QProperty<bool> key_isFristOperate;  // shows the mark

 protected:
  void createChildren() override;

 private:
  std::shared_ptr<Element> mark_;
  QPropertyNotifier follow_;
};

}  // namespace velmora
