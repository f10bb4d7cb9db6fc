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
  // URGENT and JOB are no categories of the site. The app stores drafts under them: of posts on the urgent board, and
  // of jobs.
  URGENT = 998,
  JOB = 999,
};
}

struct PublicationTypeData;
using PublicationTypes = std::vector<std::shared_ptr<PublicationTypeData>>;

// A category of posts, or one kind within a category.
struct PublicationTypeData {
  QString type;     // the name that is shown
  QString version;  // version of the template; empty for a category that has a template for each of its kinds
  int cateID = 0;   // a kind has the id of its category
  PublicationTypes childTypes = {};
  QString des = {};  // the kind: "rent", "sell" or "attorn" (transfer); empty for a category
  bool hasParentNode = false;
  QString nextType = {};  // appended to the name of the template to load: "_vip" or "_normal" for cars, else empty

  // Returns the id by which the list of categories and the templates are searched: "8" for a category, or "13_rent" for
  // a kind within category 13.
  static QString idOf(int cateID, const QString& des) {
    return QString::number(cateID) + (des.isEmpty() ? "" : '_' + des);
  }
  QString id() const { return idOf(cateID, des); }
};

}  // namespace velmora
