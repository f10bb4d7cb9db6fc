/*
 * Serves the requests of the résumé screens by calling the recruiter service and writing the
 * answers into the shared ZPResumeVo. Plain requests are registered with serve(), while downloads,
 * deletions and invitations are defined as changes, each with its sender and the steps that follow
 * a success. Those steps update the résumé first or along the way and then broadcast, so that open
 * views can read the new state from it. A download offered as free is checked a second time before
 * it is sent.
 */
#include "zp/detail/ZPResumeInfoModel.h"

#include "events/Reports.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"
#include "zp/parts/ZPCommunicationUtils.h"
#include "zp/stream/Stream.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

// The answer to a deletion may have no result code. That is a success.
constexpr Envelope DELETION_ENVELOPE{HIRE_ENVELOPE.code, HIRE_ENVELOPE.data, HIRE_ENVELOPE.message,
                                     [](const Json& code) { return code.hasValue() && code != 0; }};

// The text must be exactly "true". A missing value or a text such as "1" counts as no.
bool saysTrue(const Json& value) {
  return value.text() == "true";
}

// Returns why an answer has no usable data: the server has refused, or the data cannot be read.
Failure failureOf(const Json& page) {
  const Outcome<Json> opened = HIRE_ENVELOPE.open(page);
  // If the envelope opens, the server has not refused, so the fault must lie in the data itself.
  return opened ? Failure{ResultCode::FAIL_SERVER_DATA} : opened.failure();
}

ChangeTarget thingOf(const ZPResumePtr& resume) {
  return {QString::number(resume->resumeID), resume->name};
}

// Reads the whole page and not just its data, because codes such as -97 or -99 are meaningful
// answers here and not plain failures. A missing code becomes -1, which matches no case, so it
// ends as a failure like any other unlisted code.
Outcome<DownloadVerdict> verdictOf(const Json& page) {
  using enum ZPDownloadconfirmType;
  const Json result = page[HIRE_ENVELOPE.data];
  if (!result.isObject()) return failureOf(page);
  DownloadVerdict verdict{ZPDownloadconfirmType(page[HIRE_ENVELOPE.code].toInt(-1)), result["msgContent"].text()};
  switch (verdict.type) {
    case ANSWERED:
      // If canDown is not true, downType stays empty, which tells the caller that there is only a
      // message to show.
      if (saysTrue(result["canDown"])) verdict.downType = result["downType"].toInt();
      return verdict;
    case HAVE_NO_JOB:
      return verdict;
    case DOWNLOADED:
      // For a résumé that is already downloaded, the words come from the envelope's message and
      // replace the msgContent read above.
      verdict.msgContent = page[HIRE_ENVELOPE.message].text();
      verdict.phone = result["phone"].text();
      return verdict;
    case INSUFFICIENT_BALANCE:
      const std::optional<PackageOffer> offer = PackageOffer::parse(result);
      // An offer that cannot be read is of no use to the dialog, so it leaves the switch and is
      // returned as a failure.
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
  serve(HAVE_NO_JOB, &ZPResumeInfoModel::publishFirstJob);
  serve(RESUME_INFO_PHONE_BUTTON_CLICK_EVENT, &ZPResumeInfoModel::call);
  defineChanges();
}

void ZPResumeInfoModel::defineChanges() {
  using namespace ZPResumeEvent;
  Changes& changes = Changes::instance();
  changes.define(DOWN_RESUME_EVENT, std::bind_front(&ZPResumeInfoModel::downloadResume, this))
      .to([](const DownloadOrder& order) { return thingOf(order.value); })
      .after(std::bind_front(&ZPResumeInfoModel::checkPrice, this))
      .harmless()
      .then([this](const DownloadOrder& order, const DownloadReceipt& receipt) {
        takePhone(order.value, receipt.phone);
        // From now on a deletion names the list of downloads, as deleteResume() sends this type.
        order.value->type = ZPResumeDeleteType::DOWNLOAD;
        broadcast(RESUME_DOWNLOAD_COMPLETE_EVENT);
      })
      .orSaying(SERVER_FAILED);
  changes.define(DELETE_RESUME_EVENT, std::bind_front(&ZPResumeInfoModel::deleteResume, this))
      .to(thingOf)
      .repeatable()
      .then([this](const ZPResumePtr& resume, Nothing) {
        // The résumé is reset before the broadcasts, so that listeners already see it without a
        // number and in no list.
        resume->Phone.clear();
        resume->type = ZPResumeDeleteType::NONE;
        broadcast(ZPMessageEvent::DELETE_CARD, resume);
        broadcast(ZPResumeListEvent::GET_DEL_RESUME, resume);
      })
      .orSaying(SERVER_FAILED);
  changes.define(ZPBatchEvent::CHECK_PUBLISH_JOB_DATA, std::bind_front(&ZPResumeInfoModel::inviteToApply, this))
      .to([](const InvitationToApply& invitation) { return thingOf(invitation.resume); })
      .then([this](const InvitationToApply& invitation, const InvitationReceipt& receipt) {
        // The |= keeps an earlier success: if the résumé was already marked as invited, a later
        // receipt with code 2 does not clear the mark.
        invitation.resume->isVelmoraPushed |= receipt.code == InvitationReceipt::SENT;
        broadcast(ZPTalentSelectionListEvent::INVITED);
      })
      .reporting([](auto&, bool isDone) {
        // Covers only invitations that got no receipt. A receipt that refuses counts as done here,
        // and FoundResumeView reports it.
        if (!isDone) ZPReport::withKind(ZPReportLogData::RESUMEINVADITE_FAIL_SHOW);
      })
      .saying([](auto&, const InvitationReceipt& receipt) {
        return receipt.code == InvitationReceipt::SENT ? "邀请成功" : receipt.content;
      })
      .orSaying("邀请失败，请稍后重试");
}

// --- Phone number

// The server sends the phone number only if the recruiter has received or downloaded the résumé.
void ZPResumeInfoModel::getPhone(const ZPResumePtr& resume, const Reply<Nothing>& reply) {
  // Tells two cases apart: nullopt means that the answer is unreadable and becomes a failure,
  // while an empty string means that the recruiter may not see the number yet, which is a success
  // that changes nothing.
  const auto phoneOf = [](const Json& result) -> std::optional<QString> {
    if (!result.isObject()) return std::nullopt;
    return saysTrue(result["canPreview"]) ? result["phoneNumber"].text() : QString();
  };
  const auto take = [=, this](const Outcome<QString>& phone) {
    if (!phone) return reply(phone.failure());
    // The number is stored before the reply, so the asker finds it in the résumé.
    takePhone(resume, *phone);
    reply(Nothing());
  };
  hire_.command(ZPInterfaceConfig::CAN_GET_PHONE, {{"rid", resume->resumeID}}).read(phoneOf, take);
}

void ZPResumeInfoModel::takePhone(const ZPResumePtr& resume, const QString& phone) {
  // An empty number never overwrites a known one, and no view is told to refresh.
  if (phone.isEmpty()) return;
  resume->Phone = phone;
  broadcast(ZPResumeListEvent::PHONE_KNOWN, resume);
}

void ZPResumeInfoModel::downloadConfirm(const ZPResumePtr& resume, const Reply<DownloadVerdict>& reply) {
  readVerdict(resume, [=, this](const Outcome<DownloadVerdict>& verdict) {
    if (verdict) reportVerdict(*verdict);
    // The phone is filled only for DOWNLOADED. For the other verdicts it is empty, and takePhone()
    // ignores it.
    if (verdict) takePhone(resume, verdict->phone);
    reply(verdict);
  });
}

// Shared by downloadConfirm() and checkPrice(). It sends no usage reports itself, so the second
// check is not counted as another dialog shown.
void ZPResumeInfoModel::readVerdict(const ZPResumePtr& resume, const Reply<DownloadVerdict>& reply) {
  hire_
      .command(ZPInterfaceConfig::DOWNLOAD_CONFIRM_NEW,
               {{"rid", resume->resumeID}, {"zpusertype", zpUserInfo->userType}})
      .readPage(verdictOf, reply);
}

// Stops a download that was offered as free, but costs a bought point now: the last free point may be used up.
void ZPResumeInfoModel::checkPrice(const DownloadOrder& order, const Reply<Nothing>& ready) {
  constexpr int FOR_BOUGHT_POINT = 2;
  // The recruiter has already agreed to spend a bought point, so the price cannot have become
  // worse than confirmed.
  if (order.downType == FOR_BOUGHT_POINT) return ready(Nothing());
  readVerdict(order.value, [=](const Outcome<DownloadVerdict>& now) {
    if (!now) return ready(now.failure());
    // For example, an order with downType 1 goes ahead if the verdict still says 1, and stops if
    // it now says 2 or has no downType at all. An already downloaded résumé passes too, as it has
    // no price left to confirm.
    const bool isSame = now->type == ZPDownloadconfirmType::DOWNLOADED || now->downType == order.downType;
    isSame ? ready(Nothing()) : ready(Failure{ResultCode::FAIL_CLIENT, "下载条件已变化，请重新确认"});
  });
}

void ZPResumeInfoModel::downloadResume(const DownloadOrder& order, const Reply<DownloadReceipt>& reply) {
  const auto take = [](const Json& page) -> Outcome<DownloadReceipt> {
    const Json result = page[HIRE_ENVELOPE.data];
    if (!result.isObject()) return failureOf(page);
    const DownloadReceipt receipt{result["phoneNumber"].text(), result["msgContent"].text()};
    if (saysTrue(result["success"])) return receipt;
    // The server has answered but not carried out the download, so its own message becomes the
    // text of the failure.
    return Failure{ResultCode::FAIL_OTHER_SERVER, receipt.msgContent.trimmed()};
  };
  hire_
      .command(ZPInterfaceConfig::DOWNLOAD_RESUME,
               {{"rid", order.value->resumeID}, {"downType", order.downType}, {"zpusertype", zpUserInfo->userType}})
      .changing()
      .readPage(take, reply);
  // Sent as soon as the command is on its way, whatever the answer will be.
  reportDownload(ReportLogData::ZP_RESUME_DOWNLOAD_CLICK, order.downType);
}

void ZPResumeInfoModel::publishFirstJob() {
  // Return to the first view before announcing the form, since popping afterwards could close the
  // form again.
  ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
  broadcast(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT, 0);
  ZPReport::withKind(ReportLogData::ZP_HAVE_NO_JOB_BUTTON_CLICK);
}

void ZPResumeInfoModel::call(const QString& number) {
  ZPCommunicationUtils::telCall(number);
  ReportLog::report(ReportLogData::ZP_RESUME_INFO_PHONE_BUTTON);
}

// At most one report is sent: verdictOf() sets downType only for ANSWERED, and the other two types
// exclude each other.
void ZPResumeInfoModel::reportVerdict(const DownloadVerdict& verdict) const {
  if (verdict.downType) reportDownload(ReportLogData::ZP_RESUME_DOWNLOAD_SHOW, *verdict.downType);
  if (verdict.type == ZPDownloadconfirmType::HAVE_NO_JOB) ZPReport::withKind(ReportLogData::ZP_HAVE_NO_JOB_SHOW);
  if (verdict.type == ZPDownloadconfirmType::INSUFFICIENT_BALANCE)
    ZPReport::withKind(ReportLogData::ZP_SHOW_PAY_LIST_VIEW);
}

void ZPResumeInfoModel::reportDownload(const QString& key, int downType) const {
  ReportLog::report(ReportLogData::resumeDownload(key, downType, zpUserInfo->userType));
}

// --- Deleting

// Deletes the résumé from the recruiter's downloads or applications, whichever list its `type` names. A résumé that was
// opened in the message stream can have a higher type, which names neither list. It is sent as NONE, which deletes the
// résumé from both.
void ZPResumeInfoModel::deleteResume(const ZPResumePtr& resume, const Reply<Nothing>& reply) {
  // For example, type 5 is sent as 0, while 1 and 2 are sent unchanged.
  const int list = resume->type > ZPResumeDeleteType::APPLY ? ZPResumeDeleteType::NONE : resume->type;
  hire_.command(ZPInterfaceConfig::DEL_RESUME, {{"rid", resume->resumeID}, {"type", list}})
      .in(DELETION_ENVELOPE)
      .changing()
      .confirm(reply);
}

// --- Inviting

void ZPResumeInfoModel::inviteToApply(const InvitationToApply& invitation, const Reply<InvitationReceipt>& reply) {
  const auto take = [](const Json& result) -> std::optional<InvitationReceipt> {
    if (!result.isObject()) return std::nullopt;
    // A missing code becomes -1, which is neither SENT nor NEEDS_A_JOB, so an incomplete answer is
    // not mistaken for a sent invitation.
    return InvitationReceipt{result["code"].toInt(-1), result["title"].text(), result["content"].text()};
  };
  hire_
      .command(ZPInterfaceConfig::PUSH_RESUME,
               {{"uid", userInfo->selfUid}, {"ruid", invitation.resume->ruserId}, {"rid", invitation.resume->resumeID}})
      .changing()
      .read(take, reply);
}

}  // namespace velmora
