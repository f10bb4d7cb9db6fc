#pragma once

#include "ui/component/Button.h"
#include "ui/component/ClosesOnBack.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {

// A bar above a list, with buttons of the screen and a search button. A tap on the search button replaces all of them
// by a search field. The bar calls onSearch() each time the search text changes, also when it is emptied because the
// search is closed.
class SlidingSearchBar : public Group {
 public:
  static constexpr double HEIGHT = 88;

  SlidingSearchBar();

  // Open and close the search, as the search button and "取消" do.
  void open();
  void close();
  bool isOpen() const { return open_; }
  // If true, the bar always shows the search field. Use it while the screen has no buttons for toolGroup. Each call
  // also clears the search text.
  void setSearchOnly(bool only);
  void forgetSearch();

  std::function<bool()> canSearch;  // whether there is anything to search; if false, open() does nothing
  std::function<void(const QString&)> onSearch;
  std::function<void(bool)> onFocus;

  const std::shared_ptr<HGroup> toolGroup;  // add the screen's buttons here
  const std::shared_ptr<Button> showSearchBtn, cancelSearchBtn;
  const std::shared_ptr<NewSearchTextInput> searchInput;
  // A dark cover that is shown when the search field gets the focus. The screen must place it over the list that is
  // searched, and hide it as soon as there are results: it would block taps on them.
  const std::shared_ptr<Group> searchMengCeng;

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<HGroup> addFace();
  void slide(bool open, double seconds);
  void search(const QString& text);
  void searchBtnClickHandler(EventObject&) { open(); }
  void exitSearchBtnClickHandler(EventObject&) { close(); }
  void onEdit(EventObject& event);
  void onFocusChange(EventObject& event);

  std::shared_ptr<HGroup> toolFace_, searchGroup_;
  QString sought_;
  bool open_ = false, searchOnly_ = false;
  double slid_ = 0;  // 0: the tools are in view, 1: the search field
  Tween slide_;
  const ClosesOnBack back_{*this, [this] {
                             const bool wasOpen = open_ && !searchOnly_;
                             if (wasOpen) close();
                             return wasOpen;
                           }};
};

}  // namespace velmora
