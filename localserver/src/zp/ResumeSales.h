#pragma once

#include "localserver/zp/HireService.h"
#include "localserver/zp/Resumes.h"

namespace localserver {

// Sells job seekers' phone numbers to recruiters. Each number costs one point. A recruiter has a few free points, and
// buys more from the balance.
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

// Returns the résumé that a command names in "rid". Throws a HireService::Refusal if there is none.
const Resume& resumeNamedIn(const Resumes& resumes, const HireService::Values& values);

}  // namespace localserver
