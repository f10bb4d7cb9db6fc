#pragma once

#include "car/board/QuickBusinessScreen.h"
#include "car/board/list/CarQuickBusinessListSkin.h"
#include "car/parts/LocalChooseView.h"

namespace velmora {

// The urgent board. One area serves both of its lists, and is remembered.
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
