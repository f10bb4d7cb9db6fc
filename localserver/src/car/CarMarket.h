#pragma once

#include <QtCore/QDateTime>

#include "localserver/car/CarCatalogue.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/WebServices.h"

namespace localserver {

// Serves the pages on which a car dealer looks for cars to buy. The sellers and their cars are also in People, so that
// the dealer can write to a seller about a car.
class CarMarket {
 public:
  struct Price {
    QDateTime since;
    double amount;  // in 10,000 yuan
  };
  struct Offer {
    quint64 id;
    const Person* seller;
    bool isBiz;
    int city;
    const CarCatalogue::Brand* brand;
    const CarCatalogue::Series* series;
    const CarCatalogue::Model* model;
    QString colour;
    QDate registered;
    double mileage;  // in 10,000 km
    int photos;
    QList<Price> prices;  // oldest first, beginning with the price at publication
    QList<QDateTime> refreshes;

    QString title() const { return brand->name + ' ' + series->name + ' ' + model->name.section(' ', 0, 1); }
    QString photo(int index) const;
    QString phone() const { return QString::number(13800138100 + seller->uid - ids::SELLERS.first); }
    QDateTime touched() const { return refreshes.value(refreshes.size() - 1, prices.first().since); }
  };

  explicit CarMarket(World& world);

  // Newest first.
  QList<Offer> offers;

 private:
  void stock(People& people);
  QJsonValue page(const HttpRequest& request) const;
  QJsonValue detail(const HttpRequest& request) const;

  Posts& posts_;
};

}  // namespace localserver
