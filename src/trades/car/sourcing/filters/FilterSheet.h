#pragma once

#include "ui/component/RadioButtonGroup.h"

namespace velmora {

// Base of the filter panels: a pop-up over the whole screen with a header, captioned sections and "确定". A panel is
// kept between its openings, and each one begins with what was confirmed last.
class FilterSheet : public Group {
 public:
  void show();

 protected:
  explicit FilterSheet(const QString& title);

  virtual void recoverOption() = 0;
  // The panel has closed by then.
  virtual void confirm() = 0;
  static void close();

  void addCaption(const QString& caption);
  // Buttons in rows of so many; the function gets the place of the one that was touched in that way.
  std::shared_ptr<Group> addHotButtons(const QStringList& texts, int columns, const char* touch,
                                       const std::function<void(int)>& touched);
  static void highlight(Group& hotButtons, int index);  // -1: none
  // A row of which one is selected.
  std::shared_ptr<RadioButtonGroup> addChoices(const QStringList& texts);
  void addWheels(const std::shared_ptr<Element>& wheels);

 private:
  const std::shared_ptr<VGroup> page_ = std::make_shared<VGroup>();
};

// The column "text" of a table.
template <class Table>
QStringList textsOf(const Table& table) {
  QStringList texts;
  for (const auto& row : table) texts += row.text;
  return texts;
}

}  // namespace velmora
