#pragma once

#include "car/board/QuickBusinessScreen.h"
#include "car/board/own/CarMyQuickBusinessListSkin.h"

namespace velmora {

// The screen of the dealer's own posts on the board, to share, delete and refresh them.
class CarMyQuickBusinessListView : public QuickBusinessScreen {
 public:
  explicit CarMyQuickBusinessListView(const UrgentKind& first);

 private:
  using UserAction = void (CarMyQuickBusinessListView::*)(const QuickBusinessListVO&);

  void offer(const char* eventType, UserAction action);
  void showKind() override;
  void share(const QuickBusinessListVO& post);
  void remove(const QuickBusinessListVO& post);
  void update(const QuickBusinessListVO& post);
  OwnUrgentPost own(const QuickBusinessListVO& post) const;

  const std::shared_ptr<PagedList<CarMyQuickBusinessListSkin, UrgentFilter>> list_;
  QSet<QString> deleted_;  // ids of deleted posts whose rows are shown a little longer; their buttons do nothing
};

}  // namespace velmora
