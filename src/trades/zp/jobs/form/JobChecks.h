#pragma once

#include <vector>

#include "zp/jobs/JobRecords.h"

namespace velmora {

// The rules for one field of a job form, which must hold before the job is sent.
struct JobCheck {
  struct Rule {
    bool holds;
    const char* objection;
  };

  // The id (a JobField) of the input field; null for a value from a picker. If the form lacks this field, the check
  // fails, even if all rules hold.
  const char* field;
  std::vector<Rule> rules;
};

using JobChecks = std::vector<JobCheck>;

// Return the checks in the order in which the recruiter sees the objections. The two forms word them differently.
JobChecks checksOfNewJob(const ZPPublishJobVO& job, bool namesCompany);
JobChecks checksOfEditedJob(const ZPPublishJobVO& job);

// Whether the text is a phone number that job seekers can call.
bool isContactPhone(const QString& phone);

}  // namespace velmora
