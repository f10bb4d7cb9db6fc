#pragma once

#include <QtCore/QList>
#include <QtCore/QStringList>

namespace localserver {

// The cars that the site knows, all of them invented. Each entry has an id and a value, by which posts and queries name
// it; no two entries share either, and no two brands or series a name.
struct CarCatalogue {
  enum Body { HATCHBACK, SALOON, OFF_ROADER, VAN };

  struct Model {
    int id, value;
    QString name;  // "2019款 1.5L 自动 舒适型"
    int year;
    QString displacement, gearbox;  // "1.5L", "自动"
    double guidePrice;              // new, in 10,000 yuan
    QStringList colours;            // some of colours()
  };
  struct Series {
    int id, value;
    QString name;
    Body body;
    QList<Model> models;
  };
  struct Brand {
    int id, value;
    QString name;
    bool isImported;
    QList<Series> series;
  };

  static const QList<Brand>& brands();
  // "白色" and the like.
  static const QStringList& colours();
};

}  // namespace localserver
