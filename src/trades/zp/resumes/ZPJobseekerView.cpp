/*
 * Builds the inbox's tab bar from a constant table and switches between the pages. places_ holds
 * the button and page of each tab, keyed by the address of its table entry. tabChangeHandler()
 * creates a page at its first selection and afterwards only shows or hides it, so a page keeps its
 * contents while another is in front.
 */
#include "zp/resumes/ZPJobseekerView.h"

#include "events/Reports.h"
#include "model/ZPUserInfo.h"
#include "ui/tabs/IMTabItem.h"
#include "zp/Reports.h"
#include "zp/resumes/InboxPages.h"

namespace velmora {

// The label stands on the tab and the title in the header bar; type is used only in a usage
// report. makePage is a plain function pointer, which lets the table be constexpr while pages are
// made on demand.
struct ZPTabButtonVo {
  const char *type, *label, *title, *icon, *selectedIcon, *showReport, *clickReport;
  std::shared_ptr<InboxPage> (*makePage)();
  bool isForVips = false;
};

namespace {

constexpr double INBOX_BAR_HEIGHT = 98;
constexpr QRgb INBOX_BAR_GROUND = 0x40352D;

template <class Made>
std::shared_ptr<InboxPage> inboxPage() {
  return std::make_shared<Made>();
}

// The order here is the order in the bar. The constructor selects the first entry, so that one
// must not be for VIPs: without a button, tabChangeHandler() would call through a null pointer.
constexpr ZPTabButtonVo tabItems[] = {
    {"apply", "投递", "投递简历", "applyResumeTab.png", "applyResumeTab_down.png", ZPReportLogData::ZP_SHOW_APPLY_TAB,
     ZPReportLogData::ZPCLICK_APPLY_TAB, inboxPage<ZPResumeListView>},
    {"download", "下载", "已下载简历", "downloadResume.png", "downloadResume_down.png",
     ZPReportLogData::ZPSHOW_DOWNLOAD_TAB, ZPReportLogData::ZPCLICK_DOWNLOAD_TAB, inboxPage<ZPResumeDownloadedView>},
    {"group", "分组", "我的分组", "myGroup.png", "myGroup_down.png", ZPReportLogData::ZP_SHOW_GROUP_TAB,
     ZPReportLogData::ZPCLICK_GROUP_TAB, inboxPage<ZPResumeGroupView>, true},
    {"phone", "电话", "查看电话", "myPhone.png", "myPhone_down.png", ZPReportLogData::ZP_SHOW_PHONE_TAB,
     ZPReportLogData::ZPCLICK_PHONE_TAB, inboxPage<ZPResumePhoneView>},
    {"talk", "交谈", "在线交谈", "myTalk.png", "myTalk_down.png", ZPReportLogData::ZP_SHOW_TALK_TAB,
     ZPReportLogData::ZPCLICK_TALK_TAB, inboxPage<ZPResumeTalkView>},
};

}  // namespace

ZPJobseekerView::ZPJobseekerView() : container(body->add<Group>()) {
  container->fillBetween(0, INBOX_BAR_HEIGHT);

  const auto bar = body->add<HGroup>();
  bar->setBackgroundColor(INBOX_BAR_GROUND);
  bar->fillWidth(INBOX_BAR_HEIGHT);
  bar->setBottom(0);
  bar->setGap(0);
  const bool isVip = Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->isVip();
  for (const ZPTabButtonVo& tab : tabItems) {
    // Other recruiters get four tabs instead of five. The status is read once, so a change shows
    // only in a newly created view.
    if (tab.isForVips && !isVip) continue;
    const auto button = places_[&tab].button = bar->add<IMTabItem>();
    button->fillParent();
    button->iconText = tab.label;
    button->iconTextSize = 20;
    button->normalImg = QString("resource3_0/zp/") + tab.icon;
    button->selectedImg = QString("resource3_0/zp/") + tab.selectedIcon;
    button->addEventListener(TouchEvent::CLICK, [this, &tab](EventObject&) { tabChangeHandler(tab); });
  }

  // Reloads the hidden pages too, but skips tabs that have no page yet.
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) {
    for (const auto& [tab, place] : places_)
      if (place.page) place.page->reGetResumeList();
  });
  tabChangeHandler(tabItems[0]);
}

void ZPJobseekerView::tabChangeHandler(const ZPTabButtonVo& tab) {
  headerBar->setTitle(tab.title);
  // page is a reference into places_, so the assignment below also stores the new page. A tap on
  // the tab that is already selected calls reselected() as well.
  if (auto& page = places_[&tab].page)
    page->reselected();
  else
    container->addElement(page = tab.makePage());
  for (const auto& [other, place] : places_) {
    place.button->setSelected(other == &tab);
    if (place.page) place.page->setVisible(other == &tab);
  }
  ZPReport::withKind(tab.showReport);
  ZPReport::withKind(tab.clickReport);
  // The type makes the report differ by tab, with an ending such as "_apply".
  ZPReport::withKindField(QString(ReportLogData::ZP_SHOW_TAB_VIEW) + '_' + tab.type);
}

}  // namespace velmora
