#pragma once

#include <QtCore/QList>
#include <QtCore/QStringList>

namespace localserver {

// The cars that the site knows, all of them invented. Posts and requests name an entry by its id or its value, so each
// id and value must be unique. The names of brands and of series must be unique, too.
struct CarCatalogue {
  enum Body { HATCHBACK, SALOON, OFF_ROADER, VAN };

  struct Model {
    int id, value;
    QString name;  // "2019款 1.5L 自动 舒适型"
    int year;
    QString displacement, gearbox;  // "1.5L", "自动"
    double guidePrice;              // of the new car, in 10,000 yuan
    QStringList colours;            // in which the model is sold; a selection from CarCatalogue::colours()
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
  static const QStringList& colours();
};

}  // namespace localserver
