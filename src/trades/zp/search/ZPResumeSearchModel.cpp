/*
 * Answers the résumé search events of the screens, mostly with requests to the server. Two things
 * outlive a single request: the last search and the list of hot positions. A new search is stored
 * before it is sent, while a request for more results goes straight to searchResume(). The
 * district menu depends on the city of the stored search, so a city change has to reach it as
 * well.
 */
#include "zp/search/ZPResumeSearchModel.h"

#include "events/Reports.h"
#include "runtime/Limits.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// An answer that is no JSON object gives no value. A balance that cannot be read becomes a default
// Money, and the two point counts are still used.
std::optional<ZPResumeRemainsVo> remainsOf(const Json& result) {
  if (!result.isObject()) return std::nullopt;
  return ZPResumeRemainsVo{result["freeresume"].toInt(), result["resumeremain"].toInt(),
                           result["balanceremain"].yuan().value_or(Money())};
}

}  // namespace

ZPResumeSearchModel::ZPResumeSearchModel() {
  using namespace ZPResumeEvent;
  serve(RESUME_SEARCH_EVENT, [this](const PageQuery<ZPSearchDataVo>& page, auto answer) {
    // Stored before the request goes out, so the search is remembered even if the request fails.
    last_ = {page.filter, true};
    searchResume(page, answer);
  });
  serve(SEARCH_MORE_RESUME_EVENT, &ZPResumeSearchModel::searchResume);
  serve(RESUME_GET_LAST_SEARCH_EVENT, [this](auto answer) { answer(last_); });
  serve(FILTER_CHANGE_EVENT, &ZPResumeSearchModel::getOptions);
  serve(GET_HOT_POSITION_LIST_EVENT, &ZPResumeSearchModel::getHotPositions);
  serve(GET_RESUME_REMAIN_EVENT, [this](auto answer) {
    hire_.command(ZPInterfaceConfig::GET_REMAINS, {{"uid", userInfo->selfUid}})
        .readPage(whateverTheCode(remainsOf), answer);
  });
  serve(REPORT_RESUME_SEARCH, [this](const QString& position) {
    ReportLog::report(ReportLogData::ZP_HOT_POSITION, {ReportLogData::ZP_USER_TYPE, "hotposition"},
                      {QString::number(zpUserInfo->userType), position});
  });
}

void ZPResumeSearchModel::reportCityFilter(ZPCityListFromViewType opener) {
  if (opener == ZPCityListFromViewType::RESUME_SEARCH) ReportLog::report(ReportLogData::ZP_FILTER_CITY);
}

// Keeps the city of the stored search in step with the picker, because getOptions() takes the city
// for the district menu from there. Picks made for other openers are ignored.
void ZPResumeSearchModel::cityChangeHandler(const DispLocal& city, ZPCityListFromViewType opener) {
  if (opener == ZPCityListFromViewType::RESUME_SEARCH) last_.data.moveTo(city);
}

void ZPResumeSearchModel::searchResume(const PageQuery<ZPSearchDataVo>& page, const Reply<Page<ZPResumeVo>>& reply) {
  const ZPSearchDataVo& search = page.filter;
  // A chosen district goes before the city. With district 57 in city 4, localid is 57; with
  // district 0 it is 4.
  const qint64 localId = search.local.id > 0 ? search.local.id : search.cityData.displocal_id;
  Parameters fields{{"uid", userInfo->selfUid}, {"p", page.number}};
  // An id of 0 or less is left out of the request, so that criterion does not limit the search.
  for (const auto& [name, id] : {std::pair("age", search.age.id), {"exper", search.exper.id}, {"localid", localId}})
    if (id > 0) fields += Parameter(name, id);
  // Trimming serves only the test: a keyword of spaces is left out, but any other is sent as
  // typed.
  if (!search.keyword.trimmed().isEmpty()) fields += Parameter("keyword", search.keyword);
  hire_.command(ZPInterfaceConfig::SEARCH_LIST, fields).read(parseResumes, reply);
}

void ZPResumeSearchModel::getOptions(SearchFilter filter, const Reply<ResumeOptions>& reply) {
  if (filter != SearchFilter::LOCAL)
    return filterDatas->get(filter == SearchFilter::AGE ? ResumeCriterion::AGE : ResumeCriterion::EXPERIENCE, reply);
  // The city comes from the stored search, not from the caller. A failure is passed on unchanged.
  filterDatas->getLocal(last_.data.cityData.displocal_id, [reply](const Outcome<ZPDistricts>& districts) {
    if (!districts) return reply(districts.failure());
    reply(ResumeOptions(districts->begin(), districts->end()));
  });
}

void ZPResumeSearchModel::getHotPositions(const Reply<QStringList>& reply) {
  // Only a list with entries counts as cached. After an empty answer, the next call asks the
  // server again.
  if (!hotPositions.isEmpty()) return reply(hotPositions);
  const auto keep = [this](const Json& rows) {
    // The list is cut before empty names are removed, so it can end up shorter than limits::ROWS.
    hotPositions = rows.list([](const Json& row) { return row["catename"].text(); }).mid(0, limits::ROWS);
    hotPositions.removeAll("");
    return hotPositions;
  };
  hire_.command(ZPInterfaceConfig::HOT_POSITION_LIST).readPage(whateverTheCode(keep), reply);
}

}  // namespace velmora
