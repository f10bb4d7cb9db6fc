/*
 * Edits the company's profile through a draft. Each picker gets the draft's current value and a
 * callback that writes the new value to the draft and its text to the row. The loaded profile
 * fills in what hasn't been chosen yet and becomes the baseline, and saving sends the baseline
 * together with the draft, so that the changes can be told apart. Draft and row text must change
 * together, because the checks before saving read some values from the rows and the place from the
 * draft.
 */
#include "zp/company/ZPRecruitClientOptionView.h"

#include "ui/alerts/Hints.h"
#include "ui/styles/ButtonStyles.h"
#include "zp/Reports.h"
#include "zp/company/CompanyPlace.h"
#include "zp/company/ZPRecruitClientOptionTypeView.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/parts/CommonPickers.h"

namespace velmora {
namespace {

constexpr Style COMPANY_TITLE{.color = 0x40352D, .size = 38, .fontName = fonts::MEDIUM, .maxLines = 1};
// The second text names the limits of 8 to 50 characters, but the check is made in
// CompanyPlace::complaintAbout(). The two have to agree.
constexpr CompanyPlace::Complaints ABOUT_THE_COMPANY{"忘记填写公司地址啦！", "公司地址请填写8-50个字哦",
                                                     "忘记选择公司地址或商圈啦"};

// Reports each refusal twice: under a name that ends in the field, such as "_station", and under a
// total shared by all fields.
void refuseProfile(const QString& field, const QString& complaint) {
  showWarning(complaint);
  ZPReport::withKind(ZPReportLogData::COMPANYINFO_REGULAR_SHOWK + ('_' + field));
  ZPReport::withKind(ZPReportLogData::COMPANYINFO_REGULAR_TOTAL);
}

}  // namespace

ZPRecruitClientOptionView::ZPRecruitClientOptionView(const QString& companyName) : ColumnScreen("公司资料") {
  addInset<Label>(COMPANY_TITLE, companyName);
  // The rows must exist before the profile is requested, because show() writes into them.
  addRows();
  addButton(styles::YellowButton_34, "保存", [this] { save(); });
  ask(ZPRecruitClientOptionEvent::LOAD_CLIENT_SETTING_OPTION, {}, Cover::BUSY, [this](const ZPCompanyInfo& company) {
    show(company);
  }).orSay(ZPRecruitClientOptionEvent::TROUBLE);
}

void ZPRecruitClientOptionView::addRows() {
  using namespace ZPRecruitClientOptionEvent;
  // addSection() runs once, when the lambda is created, so all rows land in the same section.
  const auto addRow = [optionItemGroup = addSection()](const QString& title, std::function<void()> tapped) {
    return optionItemGroup->add<ZPRecruitClientOPtionItem>(title, std::move(tapped));
  };
  companyTypeItem = addRow("公司类型", [this] { pickType(); });
  companyTradeItem = addRow("所属行业", [this] { pickTrades(); });
  companyPropertyItem = addRow("公司性质", [this] {
    // The row is read from the member at the time of the tap, when it has long been assigned.
    pickFromList(SHOW_CLIENT_SETTING_COMPANY_PROPERTY, "公司性质", companyPropertyItem,
                 &CompanyDraft::selectedCompanyProperty);
  });
  companyScopeItem = addRow("公司规模", [this] {
    pickFromList(SHOW_CLIENT_SETTING_COMPANY_SCOPE, "公司规模", companyScopeItem, &CompanyDraft::selectedCompanyScope);
  });
  companyWelfareItem = addRow("公司福利", [this] { pickWelfare(); });
  companyAddressItem = addRow("公司地址", [this] { pickPlace(); });
  companySummaryItem = addRow("公司简介", [this] { showClientSettingCompanySummary(); });
}

// Shows the loaded profile. Values that the recruiter has chosen before it arrived stay.
void ZPRecruitClientOptionView::show(const ZPCompanyInfo& company) {
  // company_ holds no loaded values yet, so a field counts as touched if the recruiter picked it
  // while the profile was loading. This has to be worked out before take() starts to fill the
  // draft.
  const Edited<CompanyDraft> chosen = Edited(company_).saving(draft_);
  const CompanyDraft& stored = company.draft;
  const auto take = [&](auto part, const Row& row, const QString& text) {
    if (chosen.isTouched(part)) return;
    // For property and scope the loaded profile carries only a text, no id. Their draft fields
    // stay unset while the rows show the text, and an unset field is not sent.
    draft_.*part = stored.*part;
    row->setOptionText(text);
  };
  take(&CompanyDraft::selectedCompanyType, companyTypeItem,
       ZPRecruitClientOptionTypeView::typeText(stored.selectedCompanyType));
  take(&CompanyDraft::selectedTradeData, companyTradeItem, company.industry);
  take(&CompanyDraft::selectedCompanyProperty, companyPropertyItem, company.property);
  take(&CompanyDraft::selectedCompanyScope, companyScopeItem, company.size);
  take(&CompanyDraft::selectedWelfareData, companyWelfareItem, company.welfare);
  take(&CompanyDraft::stationVO, companyAddressItem, stored.stationVO->address);
  take(&CompanyDraft::companySummary, companySummaryItem, stored.companySummary->simplified());
  // From now on the draft is compared with the loaded values, so fields that were merely filled in
  // don't count as changes.
  company_ = stored;
}

void ZPRecruitClientOptionView::setClientSettingCompanySummary(const QString& summary) {
  draft_.companySummary = summary;
  // The row has a single line, so line breaks and runs of spaces are collapsed for display. The
  // draft keeps the summary as it was typed.
  companySummaryItem->setOptionText(summary.simplified());
}

// --- Pickers

void ZPRecruitClientOptionView::pickType() {
  const OnCompanyType chosen = bound([this](const QString& code) {
    draft_.selectedCompanyType = code;
    // For "other" the text is empty: the row goes blank although the draft holds the code. save()
    // doesn't check this row, so that is no obstacle.
    companyTypeItem->setOptionText(ZPRecruitClientOptionTypeView::typeText(code));
  });
  Framework::getInstance().broadcast(ZPEvent::SHOW_CLIENT_OPTION_TYPE_VIEW, draft_.selectedCompanyType, chosen);
}

void ZPRecruitClientOptionView::pickTrades() {
  const OnCompanyTrades chosen = bound([this](const JobOptions& trades) {
    draft_.selectedTradeData = JobValues::eachOf(trades, &ZPJobListItemVO::id);
    // If no trade was ticked, the text becomes empty and save() refuses the profile.
    companyTradeItem->setOptionText(JobValues::eachOf(trades, &ZPJobListItemVO::content).join(','));
  });
  ZPReport::withVip(ZPReportLogData::SHOW_COMPANY_TRADE_VIEW);
  Framework::getInstance().broadcast(ZPEvent::SHOW_CLIENT_OPTION_TRADE_VIEW,
                                     draft_.selectedTradeData.value_or(QStringList()), chosen);
}

void ZPRecruitClientOptionView::pickFromList(const Request<Nothing, JobOptions>& list, const QString& title,
                                             const Row& row, std::optional<QString> CompanyDraft::*id) {
  // Holds a plain reference to the row, which is valid as long as this screen keeps its rows. `id`
  // selects the draft field to write, so one method serves both property and scope.
  const auto chosen = bound([this, &item = *row, id](const ZPJobListItemVO& option) {
    draft_.*id = option.id;
    item.setOptionText(option.content);
  });
  // Copies the title, because the caller's string is a temporary and the answer may come after it
  // is gone.
  ask(list, {}, Cover::BUSY, [=](const JobOptions& options) {
    ZPCommonPickers::showListView(title, options, chosen);
  }).orSay("网络不稳定，请稍后再试");
}

void ZPRecruitClientOptionView::pickWelfare() {
  const OnCompanyWelfare chosen = bound([this](const JobOptions& benefits, bool syn) {
    // The last value marks the benefits as chosen in this form. Loaded benefits lack that mark, so
    // a box still ticked from the last save doesn't replace the benefits of all jobs again.
    draft_.selectedWelfareData = CompanyWelfare{JobValues::eachOf(benefits, &ZPJobListItemVO::id), syn, true};
    companyWelfareItem->setOptionText(JobValues::eachOf(benefits, &ZPJobListItemVO::content).join('|'));
  });
  ZPReport::withVip(ZPReportLogData::SHOW_COMPANY_WELFARE_VIEW);
  Framework::getInstance().broadcast(ZPEvent::SHOW_CLIENT_OPTION_WELFARE_VIEW,
                                     draft_.selectedWelfareData.value_or(CompanyWelfare()), chosen);
}

void ZPRecruitClientOptionView::pickPlace() {
  const OnWorkArea chosen = bound([this](const ZPWorkAreaVo& place) {
    draft_.stationVO = place;
    companyAddressItem->setOptionText(place.address);
  });
  Framework::getInstance().broadcast(ZPJobEvent::SHOW_WORK_AREA_VIEW, draft_.stationVO.value_or(ZPWorkAreaVo()), chosen,
                                     QString("公司地址"));
}

void ZPRecruitClientOptionView::showClientSettingCompanySummary() {
  ZPReport::withVip(ZPReportLogData::SHOW_COMPANY_SUMMARY_VIEW);
  ZPCommonPickers::showInputView("公司简介", draft_.companySummary.value_or(QString()),
                                 bound([this](const QString& summary) {
                                   ZPReport::withVip(ZPReportLogData::CLICK_COMPANY_SUMMARY_VIEW_SAVE_BUTTON);
                                   setClientSettingCompanySummary(summary);
                                 }));
}

// --- Saving

void ZPRecruitClientOptionView::save() {
  ZPReport::withKind(ZPReportLogData::COMPANYINFO_SAVEBTN_CLICK);
  // Trade and property are checked by the text of their rows, not by the draft: a loaded property
  // has a text but no id, and checking the id would refuse a complete profile. The first failing
  // check ends the save, so the recruiter sees one complaint at a time.
  if (companyTradeItem->optionText().isEmpty()) return refuseProfile("companytrade", "所属行业不能为空！");
  if (companyPropertyItem->optionText().isEmpty()) return refuseProfile("companyproperty", "公司性质不能为空！");
  const QString complaint = CompanyPlace::complaintAbout(draft_.stationVO.value_or(ZPWorkAreaVo()), ABOUT_THE_COMPANY);
  if (!complaint.isEmpty()) return refuseProfile("station", complaint);
  // The screen closes only in the success callback; after a failure it stays open with the input.
  ask(ZPRecruitClientOptionEvent::SAVE_CLIENT_SETTING_OPTION, company_.saving(draft_), Cover::BUSY, [this] {
    close();
  }).withoutSuccessHint();
}

}  // namespace velmora
