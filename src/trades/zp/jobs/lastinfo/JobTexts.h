/*
 * Lists the text fields of a job once, so that code can loop over them instead of naming each.
 * ZPJobPublishView uses JOB_TEXTS to lay typed input over a loaded job, and PLACE_TEXTS to carry a
 * place from one job to another.
 */
#pragma once

#include "zp/jobs/JobRecords.h"

namespace velmora {

// A text of a job, and its key in the server's answers and in a stored draft.
struct JobText {
  const char* key;
  // Points to a member, not to a value: `job.*field` reads or writes this text in whichever job is
  // given.
  QString ZPPublishJobVO::*field;
};

// A text missing here is skipped by loops over the table, so prefill() would lose what was typed
// into it. Fields of other types, such as `type` and `ispromotion`, cannot be listed.
inline constexpr JobText JOB_TEXTS[] = {
    {"infoid", &ZPPublishJobVO::infoid},
    {"jobname", &ZPPublishJobVO::jobname},
    {"jobcontent", &ZPPublishJobVO::jobcontent},
    {"personnumber", &ZPPublishJobVO::personnumber},
    {"lights", &ZPPublishJobVO::lights},
    {"salid", &ZPPublishJobVO::salid},
    {"salstring", &ZPPublishJobVO::salstring},
    {"eduid", &ZPPublishJobVO::eduid},
    {"edu", &ZPPublishJobVO::edu},
    {"experienceid", &ZPPublishJobVO::experienceid},
    {"experience", &ZPPublishJobVO::experience},
    {"jobtypeid", &ZPPublishJobVO::jobtypeid},
    {"jobtype", &ZPPublishJobVO::jobtype},
    {"welfareid", &ZPPublishJobVO::welfareid},
    {"welfarestring", &ZPPublishJobVO::welfarestring},
    {"displocalids", &ZPPublishJobVO::displocalids},
    {"displocalnames", &ZPPublishJobVO::displocalnames},
    {"address", &ZPPublishJobVO::address},
    {"addressid", &ZPPublishJobVO::addressid},
    {"longitude", &ZPPublishJobVO::longitude},
    {"latitude", &ZPPublishJobVO::latitude},
    {"companyname", &ZPPublishJobVO::companyname},
    {"contactperson", &ZPPublishJobVO::contactperson},
    {"phone", &ZPPublishJobVO::phone},
    {"email", &ZPPublishJobVO::email},
};

// The texts that say where the job is.
inline constexpr QString ZPPublishJobVO::*PLACE_TEXTS[] = {
    &ZPPublishJobVO::displocalids, &ZPPublishJobVO::displocalnames, &ZPPublishJobVO::address,
    &ZPPublishJobVO::addressid,    &ZPPublishJobVO::longitude,      &ZPPublishJobVO::latitude};

}  // namespace velmora
