#include "zp/detail/ZPResumeInfoModel.h"

#include "events/ReportLogData.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"
#include "utils/SmsManager.h"
#include "zp/ZPEvents.h"
#include "zp/ZPReportLogData.h"
#include "zp/stream/Stream.h"

namespace velmora {
namespace {

// The answer to a deletion may come without a code.
constexpr Envelope DELETION_ENVELOPE{HIRE_ENVELOPE.code, HIRE_ENVELOPE.data, HIRE_ENVELOPE.message,
                                     [](const Json& code) { return code.hasValue() && code != 0; }};

bool saysTrue(const Json& value) {
  return value.text() == "true";
}

// Why a page that lacks what was asked for is of no use.
Failure failureOf(const Json& page) {
  const Outcome<Json> opened = HIRE_ENVELOPE.open(page);
  return opened ? Failure{ResultCode::FAIL_SERVER_DATA} : opened.failure();
}

Outcome<DownloadVerdict> verdictOf(const Json& page) {
  using enum ZPDownloadconfirmType;
  const Json result = page[HIRE_ENVELOPE.data];
  if (!result.isObject()) return failureOf(page);
  DownloadVerdict verdict{ZPDownloadconfirmType(page[HIRE_ENVELOPE.code].toInt(-1)), result["msgContent"].text()};
  switch (verdict.type) {
    case ANSWERED:
      if (saysTrue(result["canDown"])) verdict.downType = result["downType"].toInt();
      return verdict;
    case HAVE_NO_JOB:
      return verdict;
    case DOWNLOADED:
      verdict.msgContent = page[HIRE_ENVELOPE.message].text();
      verdict.phone = result["phone"].text();
      return verdict;
    case INSUFFICIENT_BALANCE:
      const std::optional<PackageOffer> offer = PackageOffer::parse(result);
      if (!offer) break;
      verdict.offer = *offer;
      return verdict;
  }
  return failureOf(page);
}

}  // namespace

ZPResumeInfoModel::ZPResumeInfoModel() {
  using namespace ZPResumeEvent;
  serve(GET_PHONE_EVENT, &ZPResumeInfoModel::getPhone);
  serve(DOWNLOAD_CONFIRM_EVENT, &ZPResumeInfoModel::downloadConfirm);
  serve(DOWN_RESUME_EVENT, &ZPResumeInfoModel::downloadResume);
  serve(DELETE_RESUME_EVENT, &ZPResumeInfoModel::deleteResume);
  serve(CHECK_PUBLISH_JOB_DATA, &ZPResumeInfoModel::inviteToApply);
  serve(HAVE_NO_JOB, &ZPResumeInfoModel::publishFirstJob);
  serve(RESUME_INFO_PHONE_BUTTON_CLICK_EVENT, &ZPResumeInfoModel::call);
}

// The phone number

void ZPResumeInfoModel::getPhone(const ZPResumePtr& resume, const Reply<Nothing>& reply) {
  const auto take = [resume](const Json& result) -> std::optional<Nothing> {
    if (!result.isObject()) return std::nullopt;
    if (saysTrue(result["canPreview"])) resume->Phone = result["phoneNumber"].text();
    return Nothing();
  };
  hire_.command(ZPInterfaceConfig::CAN_GET_PHONE, {{"rid", resume->resumeID}}).read(take, reply);
}

void ZPResumeInfoModel::downloadConfirm(const ZPResumePtr& resume, const Reply<DownloadVerdict>& reply) {
  hire_
      .command(ZPInterfaceConfig::DOWNLOAD_CONFIRM_NEW,
               {{"rid", resume->resumeID}, {"zpusertype", zpUserInfo->userType}})
      .readPage(verdictOf, [=, this](const Outcome<DownloadVerdict>& verdict) {
        if (verdict) reportVerdict(*verdict);
        if (verdict && !verdict->phone.isEmpty()) resume->Phone = verdict->phone;
        reply(verdict);
      });
}

void ZPResumeInfoModel::downloadResume(const DownloadOrder& order, const Reply<DownloadReceipt>& reply) {
  const auto take = [this, resume = order.value](const Json& page) -> Outcome<DownloadReceipt> {
    const Json result = page[HIRE_ENVELOPE.data];
    if (!result.isObject()) return failureOf(page);
    const QString phoneNumber = result["phoneNumber"].text();
    const bool success = saysTrue(result["success"]) && !phoneNumber.isEmpty();
    if (success) {
      resume->Phone = phoneNumber;
      resume->type = ZPResumeDeleteType::DOWNLOAD;
    }
    if (!phoneNumber.isEmpty()) broadcast(ZPResumeEvent::RESUME_DOWNLOAD_COMPLETE_EVENT);
    return DownloadReceipt{success, result["msgContent"].text()};
  };
  hire_
      .command(ZPInterfaceConfig::DOWNLOAD_RESUME,
               {{"rid", order.value->resumeID}, {"downType", order.downType}, {"zpusertype", zpUserInfo->userType}})
      .readPage(take, reply);
  reportDownload(ReportLogData::ZP_RESUME_DOWNLOAD_CLICK, order.downType);
}

void ZPResumeInfoModel::publishFirstJob() {
  ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
  broadcast(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT, 0);
  ZPReport::withKind(ReportLogData::ZP_HAVE_NO_JOB_BUTTON_CLICK);
}

void ZPResumeInfoModel::call(const QString& number) {
  SmsManager::call(number);
  ReportLog::startReport(userInfo->selfUid, ReportLogData::ZP_RESUME_INFO_PHONE_BUTTON);
}

void ZPResumeInfoModel::reportVerdict(const DownloadVerdict& verdict) const {
  if (verdict.downType) reportDownload(ReportLogData::ZP_RESUME_DOWNLOAD_SHOW, *verdict.downType);
  if (verdict.type == ZPDownloadconfirmType::HAVE_NO_JOB) ZPReport::withKind(ReportLogData::ZP_HAVE_NO_JOB_SHOW);
  if (verdict.type == ZPDownloadconfirmType::INSUFFICIENT_BALANCE)
    ZPReport::withKind(ReportLogData::ZP_SHOW_PAY_LIST_VIEW);
}

void ZPResumeInfoModel::reportDownload(const QString& key, int downType) const {
  ReportLog::startReport(userInfo->selfUid, ReportLogData::resumeDownload(key, downType, zpUserInfo->userType));
}

// Deleting

void ZPResumeInfoModel::deleteResume(const ZPResumePtr& resume, const Reply<Nothing>& reply) {
  hire_.command(ZPInterfaceConfig::DEL_RESUME, {{"rid", resume->resumeID}, {"type", resume->type}})
      .in(DELETION_ENVELOPE)
      .confirm([=, this](const Outcome<Nothing>& deleted) {
        if (deleted) {
          resume->Phone.clear();
          resume->type = ZPResumeDeleteType::NONE;
          broadcast(ZPStreamEvent::DELETE_CARD, resume);
          broadcast(ZPResumeListEvent::GET_DEL_RESUME, resume);
        }
        reply(deleted);
      });
}

// Inviting

void ZPResumeInfoModel::inviteToApply(const ZPResumePtr& resume, const Reply<InvitationReceipt>& reply) {
  const auto take = [resume](const Json& result) -> std::optional<InvitationReceipt> {
    if (!result.isObject()) return std::nullopt;
    const InvitationReceipt receipt{result["code"].toInt(-1), result["title"].text(), result["content"].text()};
    if (receipt.code == InvitationReceipt::SENT) resume->isVelmoraPushed = true;
    return receipt;
  };
  hire_
      .command(ZPInterfaceConfig::PUSH_RESUME,
               {{"uid", userInfo->selfUid}, {"ruid", resume->ruserId}, {"rid", resume->resumeID}})
      .read(take, reply);
}

}  // namespace velmora
