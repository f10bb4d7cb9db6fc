#pragma once

#include "localserver/World.h"

namespace localserver {

// The options for the fields of a job, and the commands that list these options and the places of work.
class JobCatalog {
 public:
  struct Option {
    int id = 0;
    QString name;
    int parent = 0;  // id of the category that contains this one; 0 if the option is no category
  };
  using Options = QList<Option>;

  static constexpr int ALL_CATEGORIES = 9224;  // the parent of the first level
  static const Options SALARIES, EDUCATIONS, EXPERIENCES, WELFARE, CATEGORIES;

  explicit JobCatalog(World& world);

  // Returns an empty text if no option has this id.
  static QString nameOf(const Options& options, int id);
  // Returns the id of the highest salary level whose lower limit is at most `yuan`. Below 1000, returns that of "面议"
  // (negotiable).
  static int salaryFrom(int yuan);
};

}  // namespace localserver
