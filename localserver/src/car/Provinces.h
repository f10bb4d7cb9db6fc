#pragma once

#include <QtCore/QList>
#include <QtCore/QString>

namespace localserver {

// Where cars are bought and sold: what "/misc/citylist" answers.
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
