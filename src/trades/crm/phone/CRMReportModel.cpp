#include "crm/phone/CRMReportModel.h"

#include "crm/Reports.h"
#include "crm/phone/CRMCommunicationUtils.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

enum CRMSendSMSType { SINGLE_NO_CONTENT = 1, SINGLE_HAVE_CONTENT, MASS_NO_CONTENT, MASS_HAVE_CONTENT };

CRMSendSMSType smsTypeOf(const CRMMessage& message) {
  if (message.tels.size() > 1) return message.content.isEmpty() ? MASS_NO_CONTENT : MASS_HAVE_CONTENT;
  return message.content.isEmpty() ? SINGLE_NO_CONTENT : SINGLE_HAVE_CONTENT;
}

}  // namespace

CRMReportModel::CRMReportModel() {
  serve(CRMCustomerEvents::CALL_CRM_TELPHONE, [](const CRMCall& call) {
    SmsManager::call(call.tel);
    ReportLog::report(ReportLogData::CALL_CRM_TELPHONE, {"from"}, {QString::number(int(call.type))});
  });
  serve(CRMCustomerEvents::SEND_SMS_CRM_TELPHONE, [](const CRMMessage& message) {
    ReportLog::report(ReportLogData::SMS_CRM_TELPHONE, {"type"}, {QString::number(smsTypeOf(message))});
    CRMCommunicationUtils::sendSMS(message.tels, message.content);
  });
  serve(CRMCustomerEvents::SMS_CRM_TELPHONE, [this](auto answer) { checkHasResource(answer); });
}

void CRMReportModel::checkHasResource(const Reply<bool>& answer) {
  const int vipType = vipUserInfoManager->vipUserInfo->vipType;
  if (vipType == QrnFatherType::QRN_FATHER_TYPE_FANGCHAN) return answer(true);
  const GetCrmPostListReq request = CRMCommunicationUtils::postsRequest(vipType, 1, 1);
  line_.ask<GetCrmPostListResp>(
      IMSocket::vip(), &IVip::getCrmPostList, request,
      [answer](const Outcome<GetCrmPostListResp>& posts) { answer(posts && !posts->post_list.isEmpty()); });
}

}  // namespace velmora
