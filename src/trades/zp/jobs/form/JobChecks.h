#pragma once

#include <vector>

#include "zp/jobs/JobRecords.h"

namespace velmora {

// What a field of a job form must hold before the job is sent.
struct JobCheck {
  struct Rule {
    bool holds;
    const char* objection;
  };

  const char* field;  // a JobField; null where nothing is typed
  std::vector<Rule> rules;
};

using JobChecks = std::vector<JobCheck>;

// In the order in which the recruiter hears of them. The two forms have their own words.
JobChecks checksOfNewJob(const ZPPublishJobVO& job, bool namesCompany);
JobChecks checksOfEditedJob(const ZPPublishJobVO& job);

// Whether job seekers can be given this number.
bool isContactPhone(const QString& phone);

}  // namespace velmora
