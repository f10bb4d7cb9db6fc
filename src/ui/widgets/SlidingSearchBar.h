#pragma once

#include "ui/component/Button.h"
#include "ui/component/ClosesOnBack.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {

// The bar above a list with two faces: the screen's tools with a search button, and the search field, which slides in
// from the right. It tells each new search text, the empty one too when the search is left.
class SlidingSearchBar : public Group {
 public:
  static constexpr double HEIGHT = 88;

  SlidingSearchBar();

  // As the search button and "取消" do.
  void open();
  void close();
  bool isOpen() const { return open_; }
  // For a list without tools: the field stays in view, and cannot be cancelled. Either way the search begins anew.
  void setSearchOnly(bool only);
  void forgetSearch();

  std::function<bool()> canSearch;  // such as: there are rows
  std::function<void(const QString&)> onSearch;
  std::function<void(bool)> onFocus;

  const std::shared_ptr<HGroup> toolGroup;  // the screen's buttons go in here
  const std::shared_ptr<Button> showSearchBtn, cancelSearchBtn;
  const std::shared_ptr<NewSearchTextInput> searchInput;
  // Shows while the field has the focus; the screen lays it over its list.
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
  double slid_ = 0;  // 1: the search face is in view
  Tween slide_;
  const ClosesOnBack back_{*this, [this] {
                             const bool wasOpen = open_ && !searchOnly_;
                             if (wasOpen) close();
                             return wasOpen;
                           }};
};

}  // namespace velmora
