/*
 * Builds the result list, the filter menus and the downloader, and connects them. search() puts
 * the current choices on the menus and hands the search to the list, which gets its pages through
 * the two search events. A choice in a menu changes nothing here: it goes to the owner through
 * onCity or onOption, and comes back as a call of search(). Phone numbers and invitations that
 * become known elsewhere are copied to the listed records by follow().
 */
#include "zp/search/ZPResumeSearchResultView.h"

#include "events/Reports.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "zp/Reports.h"
#include "zp/detail/ResumeDownloader.h"
#include "zp/parts/ZPCommunicationUtils.h"

namespace velmora {
namespace {

constexpr int USUAL_HITS = 30;  // results on a page

// Tells the recruiter how a download ended. With a phone number, a dialog offers to call it and
// `words` is not used. Without one, `words` is shown or, if that is empty, a standard text.
void sayNumber(const ZPResumePtr& resume, const QString& words) {
  if (resume->Phone.isEmpty()) return AlertView::say(words.isEmpty() ? "简历下载成功!" : words);
  const auto alert = std::make_shared<AlertView>();
  // The label reads its text as HTML, which is why the number is escaped below: a "<" in it would
  // otherwise start a tag.
  alert->prompLabel->hasHtmlText = true;
  alert->prompLabel->setHtmlText(
      "<font color='#000000' size='36'>简历下载成功!</font><br><br>"
      "<font color='#000000' size='32'>求职者电话:</font><font color='#299849' size='32'>" +
      resume->Phone.toHtmlEscaped() + "</font>");
  // The handler holds the shared pointer, so the record lives as long as the dialog can call the
  // number.
  alert->setButtonsData({{"关闭"}, {"拨打电话", {[resume] { ZPCommunicationUtils::telCall(resume->Phone); }}}});
  alert->show();
}

}  // namespace

ZPResumeSearchResultView::ZPResumeSearchResultView() {
  // The list has to exist before addDownloader(), which adds a listener to it.
  addList();
  addFilters();
  addDownloader();
  hear(ZPResumeListEvent::PHONE_KNOWN, [this](const ZPResumePtr& resume) { follow(*resume); });
  hear(ZPBatchEvent::CHECK_PUBLISH_JOB_DATA,
       [this](const InvitationToApply& invitation, auto&) { follow(*invitation.resume); });
  ZPReport::withKind(ZPReportLogData::ZP_SEARCH_RESULT_VIEW_SHOW);
}

void ZPResumeSearchResultView::search(const ZPSearchDataVo& search) {
  // The values stand in the order in which addFilters() adds the menus: city, district, age,
  // experience. A menu added or moved there needs the same change here.
  filterList->reset(
      {{search.cityData.displocal_id, search.cityData.displocal_name}, search.local, search.age, search.exper});
  list->setFilter(search);
}

// --- Results

void ZPResumeSearchResultView::addList() {
  const auto area = body->add<Group>();
  area->fillBetween(SelectMenuButtonGroup::menuHeight, 0);
  // The list is created before a search is known, so it does not load at once. The filter arrives
  // with search().
  list = area->add<PagedList<Row, ZPSearchDataVo>>(ZPResumeEvent::RESUME_SEARCH_EVENT,
                                                   ZPResumeEvent::SEARCH_MORE_RESUME_EVENT,
                                                   Paging{.pageSize = USUAL_HITS,
                                                          .empty = "没有找到合适的简历，换个条件试试吧",
                                                          .loadsAtOnce = false,
                                                          .end = Paging::EMPTY_PAGE});
  list->onTap = [](const ZPResumePtr& resume) {
    Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT_SEARCH, resume);
    ZPReport::withKind(ReportLogData::ZP_SEARCH_LIST_ITEM_CLICK);
  };
  list->onPage = [this](const Page<ZPResumeVo>& page) {
    // Counts the rows whose own record is the one that the list holds under that id. If the list
    // holds another object for 2 of 30 rows, the log says 30 and 28.
    const auto kept =
        std::ranges::count_if(page.rows, [&](const auto& row) { return list->find(Row::idOf(*row)) == row; });
    DLogger::log(QString("简历搜索结果长度：%1; 过滤后长度：%2").arg(page.rows.size()).arg(kept));
  };
  list->addEventListener(Row::ITEM_TEL_CLICK_EVENT, [](EventObject& tap) {
    ZPCommunicationUtils::telCall(static_cast<ZPItemRendererClickEvent&>(tap).data->Phone);
  });
}

void ZPResumeSearchResultView::addDownloader() {
  const auto downloader = body->add<ResumeDownloader>(ResumeDownloader::Host{
      .orderId = RechargeMoneyVO::ZP_BUY_RESUME_PACKAGE_id_zpresumesearchview, .showDownloadResumeMsg = sayNumber});
  list->addEventListener(Row::ITEM_DOWNLOAD_CLICK_EVENT, [downloader](EventObject& tap) {
    downloader->start(static_cast<ZPItemRendererClickEvent&>(tap).data);
    ZPReport::withKind(ReportLogData::ZP_LIST_DOWNLOAD_BUTTON_CLICK);
  });
}

// Copies the phone number and the invitation mark from `resume` to the list's record of the same résumé. If the list
// was read anew, that is a different object.
void ZPResumeSearchResultView::follow(const ZPResumeVo& resume) {
  // The record is found by its id, so it does not matter which object the event carried.
  list->change(Row::idOf(resume), [&resume](ZPResumeVo& listed) {
    // An empty number never erases a known one. The invitation mark is likewise only ever set, not
    // taken back.
    if (!resume.Phone.isEmpty()) listed.Phone = resume.Phone;
    listed.isVelmoraPushed |= resume.isVelmoraPushed;
  });
}

// --- Filters

void ZPResumeSearchResultView::addFilters() {
  filterList = body->add<SelectMenuButtonGroup>();
  // The first button opens the city picker in place of a menu. In former versions of this code, it was called
  // cityFilterButton.
  filterList->addMenu({"", [this](const auto&) {
                         // The owner has to set onCity and onOption before a menu is used, since
                         // calling an empty std::function throws.
                         closeFilters();
                         onCity();
                       }});
  // Adds a menu whose choice belongs to one field of the search. The field travels as a pointer to
  // member: the age menu passes &ZPSearchDataVo::age to onOption, and the owner writes the option
  // there without knowing which menu it was.
  const auto add = [this](const char* title, SearchFilter type, ResumeOption ZPSearchDataVo::*field,
                          const char* reportKey) {
    const auto load = [=, this](const Reply<ResumeOptions>& reply) {
      // The same reply receives the options or, through orElse, the failure, so the menu gets an
      // answer in both cases.
      ask(ZPResumeEvent::FILTER_CHANGE_EVENT, type, Cover::BUSY, reply).orElse(reply);
    };
    filterList->addMenu({title, load, [=, this](const ResumeOption& option) { onOption(field, option); }})
        .addEventListener(TouchEvent::CLICK, [reportKey](EventObject&) { ZPReport::withKindField(reportKey); });
  };
  add("区域", SearchFilter::LOCAL, &ZPSearchDataVo::local, ReportLogData::ZP_FILTER_CATE);
  add("年龄", SearchFilter::AGE, &ZPSearchDataVo::age, ReportLogData::ZP_FILTER_AGE);
  add("经验", SearchFilter::EXPER, &ZPSearchDataVo::exper, ReportLogData::ZP_FILTER_EXPER);
}

}  // namespace velmora
