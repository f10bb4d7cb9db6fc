#pragma once

#include "ui/component/RadioButtonGroup.h"

namespace velmora {

// The base of the full-screen panels with filters for cars. A panel always opens with the selection that was last
// confirmed with "确定".
class FilterSheet : public Group {
 public:
  void show();

 protected:
  explicit FilterSheet(const QString& title);

  virtual void recoverOption() = 0;
  // Called after a tap on "确定", when the panel has closed.
  virtual void confirm() = 0;
  static void close();

  void addCaption(const QString& caption);
  // Adds buttons, `columns` in a row. When one is touched, `touched` is called with its index. As `touch`, use
  // TouchEvent::DOWN to react at once, or CLICK to react when the finger is lifted.
  std::shared_ptr<Group> addHotButtons(const QStringList& texts, int columns, const char* touch,
                                       const std::function<void(int)>& touched);
  static void highlight(Group& hotButtons, int index);  // -1: none
  // Adds a row of buttons, one of which is selected.
  std::shared_ptr<RadioButtonGroup> addChoices(const QStringList& texts);
  void addWheels(const std::shared_ptr<Element>& wheels);

 private:
  const std::shared_ptr<VGroup> page_ = std::make_shared<VGroup>();
};

template <class Table>
QStringList textsOf(const Table& table) {
  QStringList texts;
  for (const auto& row : table) texts += row.text;
  return texts;
}

}  // namespace velmora
