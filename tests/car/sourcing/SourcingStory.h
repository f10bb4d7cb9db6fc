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

  // The ids of the cars in the list, and of the first so many that the server has of a kind.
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
  // What the last query carried under these names.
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
