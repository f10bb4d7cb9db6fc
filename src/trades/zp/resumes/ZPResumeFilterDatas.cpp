/*
 * Fetches filter options from the recruitment server and keeps them for later callers. get()
 * answers from held_ or else puts the caller in waiting_ and sends a request, whose success fills
 * held_ and answers everyone waiting. getLocal() keeps districts by parent id, but has no such
 * queue: each call gets the answer to its own request.
 */
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {
namespace {

// Says which command fetches a list and which fields hold an option's number and text. isHisOwn
// both adds the recruiter's uid to the request and lets forgetHis() drop the list.
struct OptionSource {
  const char *command, *id, *label;
  bool isHisOwn = false;
};

const std::map<ResumeCriterion, OptionSource> OPTION_SOURCES{
    {ResumeCriterion::JOB, {ZPInterfaceConfig::DELIVER_POSITIONS, "jobid", "jobname", true}},
    {ResumeCriterion::EXPERIENCE, {ZPInterfaceConfig::WORD_EXPER_LIST, "experid", "expername"}},
    {ResumeCriterion::EDUCATION, {ZPInterfaceConfig::EDU_LIST, "eduid", "eduname"}},
    {ResumeCriterion::AGE, {ZPInterfaceConfig::AGE_LIST, "ageid", "agestring"}},
    {ResumeCriterion::GROUP, {ZPInterfaceConfig::LOAD_GROUP, "groupid", "groupname", true}},
};

// Returns the option in the row; nullopt if it has no number to send or no text to show.
std::optional<ResumeOption> optionOf(const Json& row, const char* id, const char* label) {
  const auto number = row[id].wholeNumber();
  if (!number || row[label].text().isEmpty()) return {};
  return ResumeOption{*number, row[label].text()};
}

std::optional<ZPDistricts> districtsOf(const Json& rows) {
  ZPDistricts districts;
  for (const Json& row : rows.items())
    if (const auto option = optionOf(row, "districtid", "districtname"))
      districts.append({*option, row["longitude"].number().value_or(-1), row["latitude"].number().value_or(-1)});
  // An empty answer is valid, but rows of which none can be used count as a failure. A few bad
  // rows among good ones are just left out.
  if (districts.isEmpty() && !rows.items().isEmpty()) return {};
  return districts;
}

}  // namespace

// When the session ends, callers that are still waiting are dropped without an answer.
ZPResumeFilterDatas::ZPResumeFilterDatas()
    : merchantGone_(UserSession::instance().onEnd([this] {
        forgetHis();
        waiting_.clear();
      })) {}

void ZPResumeFilterDatas::forgetHis() {
  std::erase_if(held_, [](const auto& list) { return OPTION_SOURCES.at(list.first).isHisOwn; });
}

void ZPResumeFilterDatas::get(ResumeCriterion criterion, const Reply<ResumeOptions>& reply) {
  // An empty list counts as not held and is requested again. The copy stays valid even if the
  // reply calls forgetHis().
  if (const ResumeOptions held = held_[criterion]; !held.isEmpty()) return reply(held);
  // The shared pointer gives the reply an identity by which it can be found again after a failure.
  const auto waiter = waiting_[criterion].emplace_back(std::make_shared<Reply<ResumeOptions>>(reply));
  const OptionSource& source = OPTION_SOURCES.at(criterion);
  const auto optionsOf = [&source](const Json& rows) {
    ResumeOptions options;
    for (const Json& row : rows.items())
      if (const auto option = optionOf(row, source.id, source.label)) options.append(*option);
    return options;
  };
  hire_.command(source.command, source.isHisOwn ? Parameters{{"uid", userInfo->selfUid}} : Parameters())
      .readPage(whateverTheCode(optionsOf), [this, criterion, waiter](const Outcome<ResumeOptions>& options) {
        auto& waiting = waiting_[criterion];
        // A failure goes only to the caller whose request failed; the others wait for their own.
        // If A and B wait and B's request succeeds first, both are answered, and a later failure
        // of A's finds no waiter and is ignored.
        if (!options) return std::erase(waiting, waiter) ? (*waiter)(options) : void();
        held_[criterion] = *options;
        // The queue is emptied before the calls, so a reply that calls get() again doesn't change
        // the vector being walked.
        for (const auto& answer : std::exchange(waiting, {})) (*answer)(options);
      });
}

void ZPResumeFilterDatas::getLocal(int parentId, const Reply<ZPDistricts>& reply) {
  if (const ZPDistricts held = localData.value(parentId); !held.isEmpty()) return reply(held);
  hire_.command(ZPInterfaceConfig::TARGET_AREA, {{"cid", parentId}})
      .readPage(whateverTheCode(districtsOf), [this, parentId, reply](const Outcome<ZPDistricts>& districts) {
        if (districts) localData[parentId] = *districts;
        reply(districts);
      });
}

}  // namespace velmora
