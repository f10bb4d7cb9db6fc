/*
 * Builds a QuickJobVo from the texts in one row of JSON.
 */
#include "utils/Json.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

QuickJobVo QuickJobVo::parse(const Json& row) {
  return {row["jobid"].text(), row["jobtitle"].text(), row["sal"].text(), row["salid"].text(), row["jobinfo"].text()};
}

}  // namespace velmora
