#pragma once

#include "localserver/World.h"

namespace localserver {

// What the values of a job are chosen from, and the commands that list them and the places of work.
class JobCatalog {
 public:
  struct Option {
    int id = 0;
    QString name;
    int parent = 0;  // of a category
  };
  using Options = QList<Option>;

  static constexpr int ALL_CATEGORIES = 9224;  // the parent of the first level
  static const Options SALARIES, EDUCATIONS, EXPERIENCES, WELFARE, CATEGORIES;

  explicit JobCatalog(World& world);

  // Empty for an id that is none.
  static QString nameOf(const Options& options, int id);
  // The level of a salary that begins there.
  static int salaryFrom(int yuan);
};

}  // namespace localserver
