#pragma once

#include "car/board/MySelectListTab.h"
#include "car/board/QuickBusinessCard.h"
#include "car/board/QuickBusinessModel.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// The base of the two screens with urgent posts: those of all dealers, and the dealer's own. It switches between wanted
// cars and cars for sale, shows a post's photos, and opens the form for a new post.
class QuickBusinessScreen : public Screen {
 public:
  // Closes the photos if they are open; otherwise leaves the screen.
  void leave() override;

 protected:
  QuickBusinessScreen(const QString& tabPrefix, const UrgentKind& first);

  const UrgentKind& kind() const { return tab_->kind(); }
  // Shows the selected kind. Called after each switch of the tab, but not for the first kind: call it in the
  // constructor of the derived class.
  virtual void showKind() = 0;
  // Adds a list that loads nothing until setFilter() is called.
  template <class Row>
  std::shared_ptr<PagedList<Row, UrgentFilter>> addList(Group& parent, Paging::Refresh refresh) {
    const auto list = parent.add<PagedList<Row, UrgentFilter>>(CarQuickBusinessListEvent::GET_LIST_DATA,
                                                               Paging{.pageSize = QuickBusinessModel::PAGE_NUM,
                                                                      .failed = UrgentWords::UNSTEADY,
                                                                      .loadsAtOnce = false,
                                                                      .refresh = refresh,
                                                                      .end = Paging::EMPTY_PAGE});
    follow(*list);
    return list;
  }
  void onItem(const char* eventType, std::function<void(const QuickBusinessListVO&)> act);
  // Opens the form for the selected kind, if the dealer may still publish a post.
  void publish();

 private:
  void follow(Pager& list);
  void showPhotos(const QuickBusinessListVO& post);

  const std::shared_ptr<MySelectListTab> tab_;
  std::weak_ptr<Group> photos_;
};

}  // namespace velmora
