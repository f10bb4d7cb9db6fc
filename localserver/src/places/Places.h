#pragma once

#include <QtCore/QJsonObject>
#include <QtCore/QList>

#include "localserver/World.h"

namespace localserver {

// A city, a district of a city, or a business area of a district.
struct Locality {
  int id = 0;
  int parent = 0;  // 0 for a city
  QString name;
  double latitude = 0, longitude = 0;  // of its centre; only a city's is exact
};

// A residential community.
struct Community {
  quint32 id = 0;
  int area = 0;  // its business area
  QString name;
  double latitude = 0, longitude = 0;
};

// The site's places, from files/places.json. Serves the operations that read them, as a part of the IM server's "vip"
// service.
class Places {
 public:
  explicit Places(World& world);

  // Return null if there is no such id.
  const Locality* locality(int id) const;
  const Community* community(quint32 id) const;
  const QList<Locality>& localities() const { return localities_; }
  QList<Locality> partsOf(int id) const;
  const QList<Community>& communities() const { return communities_; }
  // Returns the community whose name is in this text; null if there is none.
  const Community* communityIn(const QString& text) const;
  QList<const Community*> communitiesOf(int area) const;
  // Returns the communities within this distance, the nearest first.
  QList<const Community*> near(double latitude, double longitude, double metres) const;

 private:
  void read(const QJsonObject& place, int parent);

  QList<Locality> localities_;
  QList<Community> communities_;
};

}  // namespace localserver
