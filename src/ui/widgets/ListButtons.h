#pragma once

#include "ui/component/Button.h"

namespace velmora {

// The refresh button of a row. The button only shows that it is pressed; the row receives its taps, and refreshes.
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

// A button with a mark, a red dot, until the user has used its action for the first time. The code that carries out the
// action must then store a value under the key that was given to checkValue().
class ListItemButton : public Group {
 public:
  // Returns the user's setting for a key; empty if there is none. The app sets this function.
  inline static std::function<QString(const QString& key)> storedValue = [](const QString&) { return QString(); };

  ListItemButton();

  void checkValue(const QString& key) { key_isFristOperate = storedValue(key).isEmpty(); }

  const std::shared_ptr<Button> btn;
  QProperty<bool> key_isFristOperate;  // whether the mark is shown; set it to false when the button is tapped

 protected:
  void createChildren() override;

 private:
  std::shared_ptr<Element> mark_;
  QPropertyNotifier follow_;
};

}  // namespace velmora
