#pragma once

#include <QtCore/QList>
#include <QtCore/QString>

namespace localserver {

// A province and its cities in which cars are bought and sold. "/misc/citylist" returns all provinces.
struct Province {
  struct City {
    int id;
    QString name;
  };

  QString name;
  QList<City> cities;

  static const QList<Province>& all();
};

}  // namespace localserver
