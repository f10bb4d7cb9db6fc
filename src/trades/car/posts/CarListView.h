#pragma once

#include "car/posts/CarListPanel.h"
#include "screens/Screen.h"
#include "screens/TabStrip.h"
#include "screens/batch/BatchBar.h"
#include "ui/widgets/SlidingSearchBar.h"

namespace velmora {

// Shows the dealer's own posts in tabs, for example the refreshed ones, and the pushed ones, which the site's lists
// show for some days. On the first tab, which has all posts, the dealer can push several at once, if the membership
// includes that.
class CarListView : public Screen {
 public:
  CarListView();

  void leave() override;

 private:
  void addTools(VGroup& column);
  void addPanel(Group& area, const CarListKind& kind);
  void addBatchBar(VGroup& column);
  void followPosts();

  CarListPanel& current() const { return *panels_[tab_]; }
  CarListPanel& allPosts() const { return *panels_.front(); }
  void showTab(int index);
  void update();

  void onTap(const OwnCar& car);
  void open(const OwnCar& car);
  void publish();
  void setBatchStatus(bool on);
  void pushTicked(int days);

  const std::shared_ptr<BatchSelection> selection_ = std::make_shared<BatchSelection>();
  std::vector<std::shared_ptr<CarListPanel>> panels_;  // in the order of the tabs
  size_t tab_ = 0;
  OwnCar opened_;             // the post whose detail was opened last
  bool isHaveFocus_ = false;  // whether the search field has the focus

  std::shared_ptr<TabStrip> tabs_;
  std::shared_ptr<SlidingSearchBar> tools_;
  std::shared_ptr<Button> batchBtn_;
  std::shared_ptr<BatchBar> batchBar_;
};

}  // namespace velmora
