/*
 * Reads the recruiter's listed jobs into a map from id to title, and compares two such lists to
 * find jobs that have appeared in between.
 */
#include "zp/jobs/ListedJobs.h"

namespace velmora {

void ListedJobs::get(HireCalls& hire, const QString& uid, const Reply<ListedJobs>& reply) {
  const auto read = [](const Json& rows) -> std::optional<ListedJobs> {
    // A missing value counts as no jobs; any other non-list fails.
    if (rows.hasValue() && !rows.isList()) return std::nullopt;
    ListedJobs jobs;
    for (const Json& row : rows.items()) jobs.titles.insert(row["jobid"].text(), row["jobtitle"].text());
    return jobs;
  };
  hire.command(ZPInterfaceConfig::GET_JOB_LIST, {{"uid", uid}, {"p", 1}}).in(LENIENT_HIRE_ENVELOPE).read(read, reply);
}

std::optional<QStringList> ListedJobs::since(const ListedJobs& before, const QStringList& wanted) const {
  QStringList ids;
  for (const auto& [id, title] : titles.asKeyValueRange())
    if (!before.titles.contains(id) && wanted.contains(title)) ids << id;
  // Null, not an empty list, means nothing new.
  return ids.isEmpty() ? std::nullopt : std::optional(ids);
}

}  // namespace velmora
