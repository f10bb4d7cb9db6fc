#pragma once

#include "car/board/MySelectListTab.h"
#include "car/board/QuickBusinessCard.h"
#include "car/board/QuickBusinessModel.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// What the board and the dealer's own posts share: the tab of the kinds, a list that follows what he does to his posts,
// their photos, and the way to the form.
class QuickBusinessScreen : public Screen {
 public:
  // Photos that are open go first.
  void leave() override;

 protected:
  QuickBusinessScreen(const QString& tabPrefix, const UrgentKind& first);

  const UrgentKind& kind() const { return tab_->kind(); }
  // After each switch of the tab.
  virtual void showKind() = 0;
  // It waits for its filter.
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
  // The form of the kind opens, if the dealer has posts left.
  void publish();

 private:
  void follow(Pager& list);
  void showPhotos(const QuickBusinessListVO& post);

  const std::shared_ptr<MySelectListTab> tab_;
  std::weak_ptr<Group> photos_;
};

}  // namespace velmora
