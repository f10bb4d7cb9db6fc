/*
 * Handles the requests of the car post form: it reads the template, quota, contact, identity,
 * stored post and dependent choices, and sends new or edited posts. The constructor ties events to
 * handlers, which reply through the answer passed to them, with a value or a Failure. A new and an
 * edited post share the photo upload before sending and follow() afterwards, and both are sent by
 * postData(). An edit passes through save() first, which merges it with the version that the site
 * has at that moment.
 */
#include "car/form/CarPostViewModel.h"

#include "car/posts/CarListEvent.h"
#include "events/CarPostEvent.h"
#include "events/Reports.h"
#include "forms/builder/ParameterString.h"
#include "forms/publication/PublicationData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/ershouche/IErShouChe.h"
#include "imsocket/vip/IVip.h"
#include "model/CarWorkbenchData.h"
#include "platform/GetAddress.h"
#include "runtime/Limits.h"
#include "services/changes/Edited.h"
#include "utils/ReportLog.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

constexpr char EDIT_TEMPLET_VERSION[] = "5.62";
constexpr quint32 FIRST_VERSIONS_COST = 2;
// For checkBalance(): a balance of exactly -1024 means that paying is not open, and one above that
// but below 2 is too low.
constexpr double PAYING_NOT_OPEN = -1024, LEAST_BALANCE = 2;
constexpr int CAR_MERCHANT = 4;  // the site's number for merchants in the car trade
constexpr int LONGEST_LINKNAME = 6;

UnitParaControlValues storedChoiceOf(const Json& entry) {
  return {entry["I"].toInt(), entry["V"].text(), entry["text"].text()};
}

std::optional<StoredCarPost> storedPostOf(const Json& data) {
  // A reply without parameters gives nullopt, not a StoredCarPost with empty fields.
  if (data["params"].items().isEmpty()) return std::nullopt;
  // A city of 0 or below becomes nullopt, so that the function set by CarPostView::addEdits()
  // falls back to the city of the record.
  const int city = data["dispCity"].toInt();
  return StoredCarPost{
      .pictures = data["pic"].text().split('|', Qt::SkipEmptyParts),
      .content = data["content"].text(),
      .title = data["title"].text(),
      .phone = data["phone"].text(),
      .dispCity = city > 0 ? std::optional(city) : std::nullopt,
      .params = data["params"].list([](const Json& entry) { return std::pair(entry["I"].toInt(), entry["V"].text()); }),
      .paramsAdditional = data["paramsAdditional"].list(storedChoiceOf),
      .modelColors = data["paraControlValuess"].list(storedChoiceOf)};
}

// Takes the pictures separately, because for an edit they may be those the site has now and not
// the uploads in `post`. InfoID is set only for an edit.
PublicationData publicationOf(const FinishedCarPost& post, const QStringList& pictures) {
  const PublishData& values = post.values;
  PublicationData publication;
  publication.setPic(pictureListOf(pictures));
  publication.set("appmac", GetAddress::getHardWareAddress());
  publication.set("Content", values.description);
  publication.set("DispCateID", values.type);
  publication.set("DispLocalID", values.cityId);
  publication.set("IsBiz", post.isBiz);
  publication.set("PostSourceID", PublicationDeviceTypeData::getDeviceType());
  publication.set("Phone", values.phone);
  publication.set("Source", values.isVIP ? PublicationUserTypeData::VIP_USER : PublicationUserTypeData::NORMAL_USER);
  publication.set("Title", values.title);
  publication.set("UserID", values.uid);
  // Whether the dealer pays is sent inside the parameter string, as "1" or "0", not as a value of
  // its own.
  publication.set("Paras", ParameterString::with(values.data, FinishedCarPost::IS_PAID, post.isPaid ? "1" : "0"));
  if (post.infoID) publication.set("InfoID", *post.infoID);
  return publication;
}

// Uploads the photos of the post, and then the one of the vehicle licence.
void sendAllPhotos(const FinishedCarPost& post, const Reply<Nothing>& ready) {
  // The licence photo is sent only after the other photos have succeeded. If they fail, or there
  // is no licence, `ready` gets their outcome directly.
  sendPhotos(post.photos, [licence = post.licence, ready = post.origin.unlessChanged(ready)](const auto& sent) {
    if (!sent || !licence) return ready(sent);
    sendPhotos(licence, [ready](const Outcome<Nothing>& stored) {
      // The original failure is replaced, because CarPostView::publish() compares the text with
      // LICENCE_FAILED to offer deleting the photo.
      stored ? ready(stored) : ready(Failure{ResultCode::FAIL_CLIENT, CarPostViewModel::LICENCE_FAILED});
    });
  });
}

}  // namespace

CarPostViewModel::CarPostViewModel() {
  using namespace CarPostEvents;
  serve(GET_POST_TEMPLET, &CarPostViewModel::initPostTemplet);
  serve(LOAD_REFRESH_NUM, [this](const PublishData& post, auto answer) { loadQuota(post, answer); });
  // The same query as for LOAD_REFRESH_NUM, but with its own time limit: the form asks for the
  // price after a click on the post button, under a busy cover.
  serve(GET_PRICE, [this](const PublishData& post, auto answer) { loadQuota(post, answer, LineCalls::ANSWER_MS); });
  serve(GET_VIP_CONTACT, &CarPostViewModel::getVipUserinfo);
  serve(GET_USER_IDENTITY, &CarPostViewModel::loadIdentity);
  serve(GET_CAR_DATA, [this](const QString& infoId, auto answer) { storedPost(infoId).read(storedPostOf, answer); });
  serve(CHE_XI_CLICK, &CarPostViewModel::loadDependents);
  serve(CHE_XING_CHANGE, &CarPostViewModel::loadDependents);
  const auto publishing = [this](auto& definition) {
    definition.afterUploading(sendAllPhotos)
        .then([this](const FinishedCarPost& post, Nothing) { follow(post); })
        .saying([](const FinishedCarPost& post, Nothing) { return post.wordsForTaken(); })
        .orSaying("服务异常，请稍后重试！");
  };
  // A new post has nothing to merge with, so the uploaded pictures go straight to postData().
  publishing(definePublishing(PUBLISH, [this](const auto& post, const auto& photos, const auto& reply) {
    postData(post, photos.serverPaths, reply);
  }));
  publishing(Changes::instance()
                 .define(EDIT)
                 .to([](const FinishedCarPost& post) {
                   // An EDIT request must carry an infoID, since it is dereferenced here and in
                   // save(). The form sends EDIT only if it has one.
                   return ChangeTarget{*post.infoID, post.values.title};
                 })
                 .over<StoredCarPost>(
                     [this](const FinishedCarPost& post, const auto& reply) {
                       storedPost(*post.infoID).within(WebCalls::ANSWER_MS).read(storedPostOf, reply);
                     },
                     std::bind_front(&CarPostViewModel::save, this))
                 .repeatable());
}

// Loads the template of the form. The category of a new post is in a list that was loaded by the screens before the
// form. When a post is edited, that list may be missing, so a fixed category is used.
void CarPostViewModel::initPostTemplet(const CarTempletQuery& query, const Answer<FormPlan>& answer) {
  // Stays null if the category of a new post is not in the list, and is passed to loadPlan() like
  // that.
  std::shared_ptr<PublicationTypeData> type;
  if (query.isUpdate)
    type = std::make_shared<PublicationTypeData>(
        PublicationTypeData{CATEGORY_NAME, EDIT_TEMPLET_VERSION, PostCategory::USED_CAR});
  else if (const auto listed = publicCateGoryManager->getPublicationTypeDataById(QString::number(query.cateID)))
    type = std::make_shared<PublicationTypeData>(*listed);
  // `type` is a copy of the listed entry, so setting nextType does not change the list itself.
  if (type) type->nextType = query.isVipNote ? "_vip" : "_normal";
  loadPlan(type, answer);
}

void CarPostViewModel::loadQuota(const PublishData& post, const Answer<CarPostQuota>& answer, quint32 timeOut) {
  const CarWorkbenchData& dealer = CarWorkbenchData::getInstance();
  // For this version no server is asked, and the quota has a fixed cost.
  if (dealer.vipVervsion.value() == "1.0") return answer(CarPostQuota{.cost = FIRST_VERSIONS_COST});
  ErShouCheGetFreeCountReq request{{.timeOut = timeOut}};
  request.qrn_type = dealer.qrn_type_car;
  request.city_id = quint32(post.cityId);
  request.identify = post.isVIP;
  const auto counted = [this, answer](const Outcome<ErShouCheGetFreeCountResp>& free) {
    if (!free) return answer(free.failure());
    // Consent to pay is needed only if no free post is left. With a count of 3 the quota is
    // answered at once; with 0 the balance is checked first.
    const CarPostQuota quota{free->count, free->cost, free->count == 0};
    quota.needsConsent ? checkBalance(quota, answer) : answer(quota);
  };
  line_.ask<ErShouCheGetFreeCountResp>(IMSocket::ershouche(), &IErShouChe::getFreePublishCount, request, counted);
}

// Answers with the unchanged quota if the dealer can pay, otherwise with a failure. For example,
// -1024 and 1.5 fail with different texts, while 2 is enough.
void CarPostViewModel::checkBalance(const CarPostQuota& quota, const Answer<CarPostQuota>& answer) {
  GetAccountBalanceReq request;
  request.account_type = {GetAccountType::ACCOUNT_CASH, GetAccountType::ACCOUNT_GIFT, GetAccountType::ACCOUNT_ORVANE};
  const auto known = [quota, answer](const Outcome<GetAccountBalanceResp>& account) {
    // A reply without a balance is a failure, so that an unset number is not compared below.
    if (!account || !account->hasBalance) return answer(Failure{ResultCode::FAIL_SERVER_DATA});
    if (account->balance == PAYING_NOT_OPEN)
      return answer(Failure{ResultCode::FAIL_OTHER_SERVER, "暂未开放付费发布，敬请期待"});
    if (account->balance > PAYING_NOT_OPEN && account->balance < LEAST_BALANCE)
      return answer(Failure{ResultCode::FAIL_OTHER_SERVER, "您的账户余额不足，请充值后发布"});
    answer(quota);
  };
  line_.ask<GetAccountBalanceResp>(IMSocket::vip(), &IVip::getAccountBalance, request, known);
}

void CarPostViewModel::getVipUserinfo(int cateID, const Answer<PostContact>& answer) {
  GetVipUserInfoReq request;
  request.cate_id = quint32(cateID);
  line_.ask<GetVipUserInfoResp>(IMSocket::vip(), &IVip::getVipUserInfo, request, [answer](const auto& member) {
    if (!member) return answer(member.failure());
    answer(PostContact{limits::cut(member->user_name, LONGEST_LINKNAME), member->phone});
  });
}

// Replies whether the user is a car merchant. Fails if the site cannot be reached. Any other error counts as "no".
void CarPostViewModel::loadIdentity(const Answer<bool>& answer) {
  // The site replies with a list of numbers, as a user can be of several kinds: [1, 4] counts as a
  // merchant, an empty list does not.
  const auto isMerchant = [](const Json& kinds) {
    return kinds.list([](const Json& kind) { return kind.toInt(); }).contains(CAR_MERCHANT);
  };
  web_.get("/misc/isbroker").read(isMerchant, [answer](const Outcome<bool>& said) {
    const bool isUnreached =
        !said && (said.failure().code == ResultCode::FAIL_NETWORK || said.failure().code == ResultCode::TIMEOUT);
    isUnreached ? answer(said.failure()) : answer(said && *said);
  });
}

// Serves each level of the cascade: a brand gives its series, a series its models, and a model its
// properties. Only the query for a model comes with an instanceId.
void CarPostViewModel::loadDependents(const CarCascadeQuery& query, const Answer<UnitParams>& answer) {
  GetSubordinateParamValueReq request;
  request.cate_id = PostCategory::USED_CAR;
  request.city_id = quint32(query.cityId);
  request.superior_param_id = query.parentId;
  request.superior_param_value_text = query.text;
  request.superior_param_value = query.instanceId;
  const auto listed = [answer](const Outcome<GetSubordinateParamValueResp>& dependents) {
    if (!dependents) return answer(dependents.failure());
    UnitParams byId;
    // Keyed by ID because the form looks up the next level as parentId + 1. If an ID occurs twice,
    // the later entry replaces the earlier one.
    for (const UnitParam& parameter : dependents->unit_params) byId[parameter.parameterID] = parameter;
    answer(byId);
  };
  line_.ask<GetSubordinateParamValueResp>(IMSocket::vip(), &IVip::getSubordinateParamValue, request, listed);
}

// Shared by the loading of a post into the form and the second reading right before an edit is
// saved. The callers add the reader and, for the edit, a time limit.
Call CarPostViewModel::storedPost(const QString& infoId) {
  return web_.get("/ershouche/getpostinfo", {{"infoid", infoId}});
}

// Takes `post` by value because layOver rewrites its values. Without `now`, the post is sent as
// the form composed it.
void CarPostViewModel::save(FinishedCarPost post, const std::optional<StoredCarPost>& now,
                            const Reply<Nothing>& reply) {
  post.origin.sent();
  QStringList pictures = post.photos->outcome().serverPaths;
  // If the dealer has not touched the photos, this also replaces `pictures` with those the site
  // has now.
  if (now) post.layOver(*now, post.values, pictures);
  postData(post, pictures, [=, this](const Outcome<Nothing>& done) {
    // The title is the one composed by layOver, which can differ from the title in the form.
    if (done) broadcast(IMEvent::UPDATE_CAR_POST_VIEW, *post.infoID, post.values.title);
    reply(done);
  });
}

void CarPostViewModel::postData(FinishedCarPost post, const QStringList& pictures, const Reply<Nothing>& reply) {
  // The form checks this on the click too, but the user may have gone offline while the photos
  // were uploading.
  if (userInfo->isOffline()) return reply(Failure{ResultCode::FAIL_OFFLINE, OFFLINE_TEXT});
  const QStringList licence = post.licence ? post.licence->outcome().serverPaths : QStringList();
  // The address of the licence photo is known only after its upload, so it is entered in the
  // parameters here and not when the form builds the post.
  if (!licence.isEmpty())
    post.values.data = ParameterString::with(post.values.data, post.licenceName, fullPictureOf(licence.first()));
  web_.post("/ershouche/transitpost", {{"infoxml", publicationOf(post, pictures).data()}}).changing().confirm(reply);
}

void CarPostViewModel::follow(const FinishedCarPost& post) {
  // Calls back into the form, which marks the sent input as saved and updates its quota.
  post.origin.taken();
  // Only a new post can have a draft to remove; a published one gets none.
  if (!post.infoID) forgetDraft(post.draft);
  broadcast(CarPostEvent::POST_TAKEN);
  ReportLog::startReport(post.values.uid,
                         post.infoID ? ReportLogData::CAR_UPDATE_POST_SUCCESS : ReportLogData::CAR_POST_SUCCESS);
}

}  // namespace velmora
