#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "shenghuo/posts/SHManagermentRanderer.h"

namespace velmora {

// The tab with the shop's posts, loaded again each time it is selected. A tap on a post shows what can be done to it.
class ManagermentView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "shmanagermentViewController";

  ManagermentView();

 private:
  void on(const char* operation, const char* report, void (ManagermentView::*carryOut)(const ShopPostPtr&));
  void toggleMenu(const ShopPostPtr& post);
  void refresh(const ShopPostPtr& post);
  void askToDelete(const ShopPostPtr& post);
  void view(const ShopPostPtr& post);
  void share(const ShopPostPtr& post);

  std::shared_ptr<PagedList<SHManagermentRanderer>> postlist_;
  ShopPostPtr open_;
};

// A post's page on the site.
class ManagermentDetailView : public Screen {
 public:
  explicit ManagermentDetailView(const ShopPostPtr& postitem);
};

}  // namespace velmora
