#pragma once

#include <QtCore/QJsonObject>
#include <QtCore/QList>

#include "localserver/World.h"

namespace localserver {

// A city, a district of one, or a business area of that.
struct Locality {
  int id = 0;
  int parent = 0;  // 0 for a city
  QString name;
  double latitude = 0, longitude = 0;  // of its centre
};

// A residential community.
struct Community {
  quint32 id = 0;
  int area = 0;  // a business area
  QString name;
  double latitude = 0, longitude = 0;
};

// The map of the site, from files/places.json, and the operations of "vip" that read it.
class Places {
 public:
  explicit Places(World& world);

  // Null for an id that is none.
  const Locality* locality(int id) const;
  const Community* community(quint32 id) const;
  const QList<Locality>& localities() const { return localities_; }
  QList<Locality> partsOf(int id) const;
  const QList<Community>& communities() const { return communities_; }
  // The one whose name stands in this text.
  const Community* communityIn(const QString& text) const;
  QList<const Community*> communitiesOf(int area) const;
  // The nearest first.
  QList<const Community*> near(double latitude, double longitude, double metres) const;

 private:
  void read(const QJsonObject& place, int parent);

  QList<Locality> localities_;
  QList<Community> communities_;
};

}  // namespace localserver
