#include "zp/search/ZPResumeSearchResultView.h"

#include "events/Reports.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "zp/Reports.h"
#include "zp/detail/ResumeDownloader.h"
#include "zp/parts/ZPCommunicationUtils.h"

namespace velmora {
namespace {

constexpr double FILTERS_HEIGHT = 84, OPTIONS_VEIL_ALPHA = 0.4;
constexpr int USUAL_HITS = 30;  // on a page

void sayNumber(const ZPResumePtr& resume, const QString& /*words*/) {
  const auto alert = std::make_shared<AlertView>();
  alert->prompLabel->hasHtmlText = true;
  alert->prompLabel->setHtmlText(
      "<font color='#000000' size='36'>简历下载成功!</font><br><br>"
      "<font color='#000000' size='32'>求职者电话:</font><font color='#299849' size='32'>" +
      resume->Phone.toHtmlEscaped() + "</font>");
  alert->setButtonsData({{"关闭"}, {"拨打电话", {[resume] { ZPCommunicationUtils::telCall(resume->Phone); }}}});
  alert->show();
}

}  // namespace

struct ZPResumeSearchResultView::Filter {
  SearchFilter type;
  ResumeOption ZPSearchDataVo::*field;
  const char* title;
  int firstId;  // those below set no limit
  const char* reportKey;

  QString captionIn(const ZPSearchDataVo& search) const {
    const ResumeOption& option = search.*field;
    return option.id < firstId || option.label == ResumeOption::ANY ? title : option.label;
  }
};

const ZPResumeSearchResultView::Filter ZPResumeSearchResultView::FILTERS[] = {
    {SearchFilter::LOCAL, &ZPSearchDataVo::local, "区域", 1, ReportLogData::ZP_FILTER_CATE},
    {SearchFilter::AGE, &ZPSearchDataVo::age, "年龄", 1, ReportLogData::ZP_FILTER_AGE},
    {SearchFilter::EXPER, &ZPSearchDataVo::exper, "经验", 0, ReportLogData::ZP_FILTER_EXPER}};

ZPResumeSearchResultView::ZPResumeSearchResultView() {
  addList();
  addFilterList();
  addFilters();
  addDownloader();
  ZPReport::withKind(ZPReportLogData::ZP_SEARCH_RESULT_VIEW_SHOW);
}

void ZPResumeSearchResultView::search(const ZPSearchDataVo& search) {
  closeFilters();
  cityFilterButton->setLabel(search.cityData.displocal_name);
  for (const Filter& filter : FILTERS) buttons_[filter.type]->setLabel(filter.captionIn(search));
  list->setFilter(search);
}

// The hits

void ZPResumeSearchResultView::addList() {
  const auto area = body->add<Group>();
  area->setPercentWidth(100);
  area->setTop(FILTERS_HEIGHT);
  area->setBottom(0);
  list = area->add<PagedList<Row, ZPSearchDataVo>>(ZPResumeEvent::RESUME_SEARCH_EVENT,
                                                   ZPResumeEvent::SEARCH_MORE_RESUME_EVENT,
                                                   Paging{.pageSize = USUAL_HITS,
                                                          .empty = "没有找到合适的简历，换个条件试试吧",
                                                          .loadsAtOnce = false,
                                                          .end = Paging::EMPTY_PAGE});
  list->onTap = [this](const ZPResumePtr& resume) {
    opened_ = resume;
    Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT_SEARCH, resume);
    ZPReport::withKind(ReportLogData::ZP_SEARCH_LIST_ITEM_CLICK);
  };
  list->onPage = [this](const Page<ZPResumeVo>& page) {
    const auto kept =
        std::ranges::count_if(page.rows, [&](const auto& row) { return list->find(Row::idOf(*row)) == row; });
    DLogger::log(QString("简历搜索结果长度：%1; 过滤后长度：%2").arg(page.rows.size()).arg(kept));
  };
  list->addEventListener(Row::ITEM_TEL_CLICK_EVENT, [](EventObject& tap) {
    ZPCommunicationUtils::telCall(static_cast<ZPItemRendererClickEvent&>(tap).data->Phone);
  });
}

void ZPResumeSearchResultView::addDownloader() {
  const auto downloader = body->add<ResumeDownloader>(
      ResumeDownloader::Host{.orderId = RechargeMoneyVO::ZP_BUY_RESUME_PACKAGE_id_zpresumesearchview,
                             .gotPhone =
                                 [this](const ZPResumePtr& resume) {
                                   list->redraw(*resume);
                                   onDownloaded();
                                 },
                             .showDownloadResumeMsg = sayNumber});
  list->addEventListener(Row::ITEM_DOWNLOAD_CLICK_EVENT, [downloader](EventObject& tap) {
    downloader->start(static_cast<ZPItemRendererClickEvent&>(tap).data);
    ZPReport::withKind(ReportLogData::ZP_LIST_DOWNLOAD_BUTTON_CLICK);
  });
}

void ZPResumeSearchResultView::redrawOpened() {
  if (opened_) list->redraw(*opened_);
}

// The filters

void ZPResumeSearchResultView::addFilters() {
  const auto row = body->add<HGroup>();
  row->setPercentWidth(100);
  row->setHeight(FILTERS_HEIGHT);
  row->setGap(1);
  const auto addButton = [&](std::function<void()> tapped) {
    const auto button = row->add<FilterButton>();
    button->setPercentWidth(100);
    button->setPercentHeight(100);
    button->addEventListener(TouchEvent::CLICK, [tapped](EventObject&) { tapped(); });
    return button;
  };
  cityFilterButton = addButton([this] {
    closeFilters();
    onCity();
  });
  for (const Filter& filter : FILTERS) buttons_[filter.type] = addButton([this, &filter] { toggle(filter); });
}

void ZPResumeSearchResultView::addFilterList() {
  veil_ = body->add<Group>();
  veil_->setBackgroundColor(0x000000);
  veil_->setBackgroundAlpha(OPTIONS_VEIL_ALPHA);
  veil_->setPercentWidth(100);
  veil_->setTop(FILTERS_HEIGHT + 1);
  veil_->setBottom(0);
  veil_->setVisible(false);
  veil_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { closeFilters(); });
  filterList = veil_->add<ChoiceList>();
  filterList->setPercentWidth(100);
  filterList->setPercentHeight(100);
}

void ZPResumeSearchResultView::toggle(const Filter& filter) {
  const bool opens = currentFilterType != filter.type;
  closeFilters();
  ZPReport::withKindField(filter.reportKey);
  if (!opens) return;
  currentFilterType = filter.type;
  buttons_[filter.type]->setSelected(true);
  ask(ZPResumeEvent::FILTER_CHANGE_EVENT, filter.type, Cover::BUSY, [this, &filter](const ResumeOptions& options) {
    if (currentFilterType == filter.type) showFilterList(filter, options);
  }).orElse([this](const Failure& failure) {
    closeFilters();
    showWarning(textOf(failure));
  });
}

void ZPResumeSearchResultView::showFilterList(const Filter& filter, const ResumeOptions& options) {
  if (options.isEmpty()) {
    closeFilters();
    return showWarning("暂无可选的" + QString(filter.title));
  }
  Choices choices;
  for (const ResumeOption& option : options)
    choices.push_back(std::make_shared<Choice>(option.label, QString::number(option.id)));
  filterList->setChoices(choices, QString::number((list->filter().*filter.field).id));
  filterList->onChoice = [this, &filter](const std::shared_ptr<Choice>& choice) {
    onOption(filter.field, {choice->value.toLongLong(), choice->text});
  };
  veil_->setVisible(true);
}

void ZPResumeSearchResultView::closeFilters() {
  currentFilterType.reset();
  veil_->setVisible(false);
  for (const auto& [type, button] : buttons_) button->setSelected(false);
}

}  // namespace velmora
