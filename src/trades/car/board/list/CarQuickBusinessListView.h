#pragma once

#include "car/board/QuickBusinessScreen.h"
#include "car/board/list/CarQuickBusinessListSkin.h"
#include "car/parts/LocalChooseView.h"

namespace velmora {

// The urgent board, with a list of dealers who seek a car, and a list of dealers who must sell one. The selected area
// applies to both lists, and is stored for the next time.
class CarQuickBusinessListView : public QuickBusinessScreen {
 public:
  CarQuickBusinessListView();

 protected:
  void layoutContents(double width, double height) override;

 private:
  void addCityButton();
  void addButtons();
  void showKind() override;
  void chooseArea();
  void takeArea(const CityChoice& choice);
  void manage();
  void openChatBox(const QuickBusinessListVO& post);

  QString jiqiuCityID_;
  std::shared_ptr<Label> cityLabel_;
  std::shared_ptr<PagedList<CarQuickBusinessListSkin, UrgentFilter>> list_;
  std::shared_ptr<Button> fabuBtn_, guanliBtn_;
  std::shared_ptr<LocalChooseView> loclChooseView_;
};

}  // namespace velmora
