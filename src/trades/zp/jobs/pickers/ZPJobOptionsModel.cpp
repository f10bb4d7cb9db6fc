/*
 * Answers requests for the option lists of a job from memory or from the server. get() looks up
 * the wanted type in JOB_OPTION_SOURCES and sends the command found there, and jobOptionsOf()
 * turns the rows of the answer into options. Lists with at least one option go into kept_, so a
 * later request for the same type and category needs no call.
 */
#include "zp/jobs/pickers/ZPJobOptionsModel.h"

namespace velmora {
namespace {

constexpr char ALL_JOB_CATEGORIES[] = "9224";

// The command to send, the end of its trace name, and the fields of a row that hold an option's id
// and its text.
struct JobOptionSource {
  const char *command, *trace, *id, *content;
};

const std::map<QString, JobOptionSource> JOB_OPTION_SOURCES{
    {JobOptionType::SALARY, {ZPInterfaceConfig::GET_SALARY_DATA, "getsalarylevels", "salid", "salstring"}},
    {JobOptionType::JOB_TYPE, {ZPInterfaceConfig::GET_JOBTYPE_DATA, "getjobtype", "id", "jobtypecontent"}},
    {JobOptionType::EDUCATION, {ZPInterfaceConfig::POST_EDU_LIST, "getedu", "eduid", "eduname"}},
    {JobOptionType::EXPERIENCE, {ZPInterfaceConfig::POST_WORD_EXPER_LIST, "getexperience", "experid", "expername"}},
    {JobOptionType::WELFARE, {ZPInterfaceConfig::GET_WELFARE_DATA, "getwelfare", "welfareid", "welfarestring"}},
};

// Returns the options in the server's rows, without those of other categories, which the server may send as well.
JobOptions jobOptionsOf(const Json& rows, const JobOptionSource& source, const QString& category) {
  JobOptions options;
  for (const Json& row : rows.items()) {
    const ZPJobListItemVO option{row[source.id].text(), row[source.content].text()};
    // Without a category, as for salaries with an empty dataID, the rows are not filtered by their
    // parent.
    const bool belongs = category.isEmpty() || row["parented"].text() == category;
    if (belongs && !option.id.isEmpty() && !option.content.isEmpty()) options.append(option);
  }
  return options;
}

}  // namespace

void ZPJobOptionsModel::get(const ZPPublishGetDataVO& wanted, const Reply<JobOptions>& reply) {
  const bool isFirstLevel = wanted.type == JobOptionType::JOB_TYPE && wanted.dataID.isEmpty();
  const QString category = isFirstLevel ? ALL_JOB_CATEGORIES : wanted.dataID;
  const std::pair key(wanted.type, category);
  if (kept_.contains(key)) return reply(kept_.value(key));

  // at() throws for a type that is not in the table, so a new type needs an entry there first.
  const JobOptionSource& source = JOB_OPTION_SOURCES.at(wanted.type);
  const auto keep = [this, &source, key, category](const Json& rows) -> std::optional<JobOptions> {
    const JobOptions options = jobOptionsOf(rows, source, category);
    // Nothing is kept for an empty list, so the next request asks the server again.
    if (options.isEmpty()) return std::nullopt;
    return kept_[key] = options;
  };
  hire_.command(source.command, category.isEmpty() ? Parameters() : Parameters{{"cid", category}}, Cookie::NONE)
      .traced(QString("ZPPublish.") + source.trace)
      .readPage(whateverTheCode(keep), reply);
}

}  // namespace velmora
