#pragma once

#include "localserver/zp/HireService.h"
#include "localserver/zp/Resumes.h"

namespace localserver {

// What a stranger's phone number costs: a point, of those that were given or of a package, which is paid for from the
// balance.
class ResumeSales {
 public:
  struct Points {
    int given = 2, bought = 0;
  };

  explicit ResumeSales(World& world);

  Points& pointsOf(const Person& recruiter) { return points_[recruiter.uid]; }

 private:
  QJsonObject confirm(const Person& recruiter, const Resume& resume);
  QJsonObject download(const Person& recruiter, const Resume& resume);
  void buy(const Person& recruiter, int initnum);

  World& world_;
  Resumes& resumes_;
  std::map<quint64, Points> points_;
};

// The résumé that a command's "rid" names. Refuses when there is none.
const Resume& resumeNamedIn(const Resumes& resumes, const HireService::Values& values);

}  // namespace localserver
