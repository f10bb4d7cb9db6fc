/*
 * Lets the recruiter pick benefits and decide whether they replace those of all jobs. Tiles, box
 * and button are built when the list arrives, from the loaded options and the current choice.
 * Saving hands the selection and the state of the box to the callback; nothing is sent to the
 * server from here.
 */
#include "zp/company/ZPRecruitClientOptionWelfareView.h"

#include "ui/alerts/AlertView.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/views/CheckBoxStyles.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

constexpr Style SYN_BOX{.textStyle = &styles::BlackLabel_30,
                        .frontImageUrl = views::CheckBoxStyle.frontImageUrl,
                        .backImageUrl = views::CheckBoxStyle.backImageUrl};

}  // namespace

ZPRecruitClientOptionWelfareView::ZPRecruitClientOptionWelfareView(const CompanyWelfare& current,
                                                                   OnCompanyWelfare chosen)
    : ColumnScreen("公司福利"), chosen_(std::move(chosen)) {
  ask(ZPEvent::GET_CLIENT_OPTION_WELFARE_VIEW, {}, Cover::LOADING, [this, current](const JobOptions& benefits) {
    show(benefits, current);
  }).orSay("网络不稳定，请稍后再试");
}

void ZPRecruitClientOptionWelfareView::show(const JobOptions& benefits, const CompanyWelfare& current) {
  JobOptions given = benefits;
  // Turns the stored ids into full options, since the tiles need names too. An id that the loaded
  // list lacks is dropped.
  given.removeIf([&](const ZPJobListItemVO& benefit) { return !current.ids.contains(benefit.id); });
  addInset<Label>(styles::GrayLabel_30, "请选择公司提供的福利，可多选");
  listInfo = column->add<OptionTiles>(given);
  listInfo->setPaddingTop(0);
  listInfo->show(benefits);
  synButton = addInset<CheckBox>(SYN_BOX, "将所选福利同步到所有职位");
  synButton->setSelected(current.syn);
  // Attached after the stored state is set, so that showing an old tick can't open the question.
  synButton->addEventListener(EventObject::CHANGE, [this](EventObject&) { onSynButton(); });
  addButton(styles::YellowButton_34, "保存", [this] { save(); });
}

// A tap on the unticked box only asks whether to replace the benefits of all jobs. The box is ticked when the recruiter
// says yes.
void ZPRecruitClientOptionWelfareView::onSynButton() {
  ZPReport::withVip(ZPReportLogData::CLICK_COMPANY_WELFARE_VIEW_SYN_BUTTON);
  // The box has already changed when this runs, so "not selected" means it was just unticked,
  // which needs no question.
  if (!synButton->selected()) return;
  // A refusal needs no code of its own, because the box is already unticked while the question is
  // open.
  synButton->setSelected(false);
  AlertView::ask("您确定将所有职位的福利保障替换为所选福利吗？", bound([this] { synButton->setSelected(true); }));
}

void ZPRecruitClientOptionWelfareView::save() {
  closeAfter([this] {
    ZPReport::withVip(ZPReportLogData::CLICK_COMPANY_WELFARE_VIEW_SAVE_BUTTON);
    chosen_(listInfo->selection(), synButton->selected());
  });
}

}  // namespace velmora
