#pragma once

#include "car/sourcing/list/CollectCarListItemRenderer.h"
#include "driver/Story.h"
#include "localserver/car/CarMarket.h"
#include "screens/Pager.h"
#include "sql/proxy/MarkProxy.h"

namespace velmora {

// The dealer is logged in, and has seen the guide of the tab "收车".
class SourcingStory : public Story {
 protected:
  using Offer = localserver::CarMarket::Offer;

  void SetUp() override {
    logIn(demo::DEALER);
    ASSERT_TRUE(MarkProxy::getInstance().updataMark("collectcar_view_guide", false));
  }
  void openTab() { tap(icon("collectCarTabIconNorm.png")); }

  // listed() returns the ids of the cars that the list shows. offered() returns the ids that the list should show:
  // those of the first `most` cars on the server for which `fits` returns true.
  QStringList listed() {
    const ItemList& rows = *get<Pager>().list->list->items();
    QStringList ids;
    for (int i = 0; i < rows.count(); ++i) ids += static_cast<const CollectCarListItemVO&>(*rows.item(i)).infoid;
    ids.removeAll(QString());
    return ids;
  }
  QStringList offered(const std::function<bool(const Offer&)>& fits, int most = 20) {
    QStringList ids;
    for (const Offer& offer : offers)
      if (fits(offer)) ids += QString::number(offer.id);
    return ids.mid(0, most);
  }
  // Returns the values of these parameters in the last query.
  QStringList asked(const QStringList& names) {
    settle();
    QStringList values;
    for (const QString& name : names) values += pages.values(name).last();
    return values;
  }

  QList<Offer>& offers = server.get<localserver::CarMarket>().offers;
  const localserver::Route pages = server["/ershouche/getpostlist"];
};

}  // namespace velmora
