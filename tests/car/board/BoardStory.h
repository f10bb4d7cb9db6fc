#pragma once

#include "../posts/CarStory.h"
#include "car/board/QuickBusiness.h"
#include "localserver/car/UrgentBoard.h"
#include "runtime/SpinnerList.h"
#include "screens/Pager.h"

namespace velmora {

// Base of the tests on the urgent board. The dealer has four posts there that look for a car (one is shown, the others
// are under review, rejected and expired), and none that offers a car.
class BoardStory : public CarStory {
 protected:
  using Board = localserver::UrgentBoard;
  static constexpr char PAGES[] = "/ershouche/jqjs/list", OWN_PAGES[] = "/ershouche/jqjs/manage",
                        REMAIN[] = "/ershouche/jqjs/getremain", FASTPOST[] = "/ershouche/fastpost";

  void openBoard() {
    logIn(demo::DEALER);
    tap("急求急售");
  }
  void post(const QString& content, quint64 poster = demo::DEALER.uid, int kind = Board::WANT) {
    board.add({.kind = kind, .poster = poster, .name = "老周", .phone = "13900000000", .content = content});
  }
  // Returns the ids of the posts in the list that is shown.
  QStringList listed() {
    const ItemList& rows = *get<Pager>().list->list->items();
    QStringList ids;
    for (int i = 0; i < rows.count(); ++i) ids += static_cast<const QuickBusinessListVO&>(*rows.item(i)).infoid;
    ids.removeAll(QString());
    return ids;
  }
  // Chooses the province that is this many rows below the current one in the open city picker. Then confirms its first
  // entry: a city, or the whole province.
  void pickProvince(int rows) {
    SpinnerList& wheel = get<SpinnerList>(a<SpinnerList>().nth(0));
    for (int i = 0; i < rows; ++i) {
      touch(wheel.toStage({wheel.width() / 2, wheel.height() / 2 + wheel.rowHeight()}));
      wait(1);
    }
    tap("确定");
  }

  Board& board = server.get<Board>();
};

}  // namespace velmora
