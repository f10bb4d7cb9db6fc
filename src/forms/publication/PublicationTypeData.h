#pragma once

#include <QtCore/QString>
#include <memory>
#include <vector>

namespace velmora {

// The categories that have a form.
namespace PostCategory {
enum : int {
  ENTIRE_RENT = 8,
  JOINT_RENT = 10,
  SECOND_HAND_HOUSE = 12,
  OFFICE_BUILDING = 13,
  SHOP = 14,
  STORE_HOUSE = 15,
  USED_CAR = 29,
  // Only among the drafts
  URGENT = 998,
  JOB = 999,
};
}

struct PublicationTypeData;
using PublicationTypes = std::vector<std::shared_ptr<PublicationTypeData>>;

// A category of posts, or one kind within a category.
struct PublicationTypeData {
  QString type;     // the name that is shown
  QString version;  // of its template; empty where each kind has its own
  int cateID = 0;   // a kind carries that of its category
  PublicationTypes childTypes = {};
  QString des = {};  // of a kind: "rent", "sell" or "attorn"
  bool hasParentNode = false;
  QString nextType = {};  // what the form adds to the name of its template: "_vip"

  // "8", or "13_rent".
  static QString idOf(int cateID, const QString& des) {
    return QString::number(cateID) + (des.isEmpty() ? "" : '_' + des);
  }
  QString id() const { return idOf(cateID, des); }
};

}  // namespace velmora
