/*
 * Registers the model and the controller for the company's profile, and ties the profile screen
 * and its three pickers to the events that open them.
 */
#include "events/CompanyEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/company/ZPRecruitClientOptionTradeView.h"
#include "zp/company/ZPRecruitClientOptionTypeView.h"
#include "zp/company/ZPRecruitClientOptionView.h"
#include "zp/company/ZPRecruitClientOptionViewModel.h"
#include "zp/company/ZPRecruitClientOptionWelfareView.h"

namespace velmora {

void ZPStartConfig::declareCompany() {
  // The controller refers to this model by its bean name, so both strings must change together.
  bean<ZPRecruitClientOptionViewModel>("zpRecruitClientOptionViewModel")
      .with(&ZPRecruitClientOptionViewModel::userInfo, "userInfo")
      .with(&ZPRecruitClientOptionViewModel::zpUserInfo, "zpUserInfo");
  // The types given to open<> repeat what the event carries: the profile gets a text, and each
  // picker gets the current choice and the callback for a new one.
  bean<ScreenController>(ZPRecruitClientOptionEvent::CONTROLLER)
      .with(&ScreenController::model, "zpRecruitClientOptionViewModel")
      .on(IMEvent::SHOW_RECRUIT_CLIENT_OPTION_VIEW, &ScreenController::open<ZPRecruitClientOptionView, QString>)
      .on(ZPEvent::SHOW_CLIENT_OPTION_TYPE_VIEW,
          &ScreenController::open<ZPRecruitClientOptionTypeView, QString, OnCompanyType>)
      .on(ZPEvent::SHOW_CLIENT_OPTION_TRADE_VIEW,
          &ScreenController::open<ZPRecruitClientOptionTradeView, QStringList, OnCompanyTrades>)
      .on(ZPEvent::SHOW_CLIENT_OPTION_WELFARE_VIEW,
          &ScreenController::open<ZPRecruitClientOptionWelfareView, CompanyWelfare, OnCompanyWelfare>);
}

}  // namespace velmora
