#include "posting/form/PostFormModel.h"

#include "events/OwnPostsEvents.h"
#include "events/Reports.h"
#include "forms/screen/PostRecord.h"
#include "imsocket/IMSocket.h"
#include "imsocket/sign/ISign.h"
#include "platform/GetAddress.h"
#include "platform/LocationVo.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "sql/proxy/VillageProxy.h"

namespace velmora {
namespace {

constexpr int SOURCES_PER_DEVICE = 1'000'000;

// Parses a place from the map service: a list of its id, an unused value and its name.
DispLocal placeOf(const Json& triple) {
  const QList<Json> parts = triple.items();
  return {parts.value(0).toInt(), parts.value(2).text()};
}

// Returns the id that tells the site from which kind of device and which template version a post comes: on Android,
// "3.66" becomes 20000366.
int sourceIdOf(QString version) {
  if (const qsizetype point = version.indexOf('.'); point >= 0) version.remove(point, 1);
  return PublicationDeviceTypeData::getDeviceType() * SOURCES_PER_DEVICE + version.toInt() % SOURCES_PER_DEVICE;
}

PublicationData publicationOf(const FinishedPost& post, const QStringList& pictures) {
  const PublishData& values = post.values;
  PublicationData publication;
  publication.set("appmac", GetAddress::getHardWareAddress());
  publication.set("Content", values.description);
  publication.set("DispCateID", values.type);
  publication.set("DispLocalID", post.localityId);
  publication.set("IsBiz", true);
  publication.set("PostSourceID", sourceIdOf(post.version));
  publication.set("Phone", values.phone);
  publication.setPic(pictureListOf(pictures));
  publication.set("Source", values.isVIP ? PublicationUserTypeData::VIP_USER : PublicationUserTypeData::NORMAL_USER);
  publication.set("Title", values.title);
  publication.set("UserID", values.uid);
  publication.set("UserIP", GetAddress::getIP());
  publication.set("Paras", values.data);
  return publication;
}

}  // namespace

PostFormModel::PostFormModel() {
  using namespace PostFormEvent;
  serve(GET_PLAN, [this](const std::shared_ptr<PublicationTypeData>& type, const Answer<PostFormPlan>& answer) {
    loadPlan(type, [this, answer](const Outcome<FormPlan>& plan) {
      answer(plan ? Outcome(PostFormPlan{*plan, contact()}) : plan.failure());
    });
  });
  serve(GET_CONTACT, &PostFormModel::loadContact);
  serve(GET_SURROUNDINGS, &PostFormModel::locate);
  serve(GET_AREA, &PostFormModel::findArea);
  serve(REMEMBER_COMMUNITY, [](const QString& name) { VillageProxy::getInstance().insertPublishData(name); });
  definePublishing(PUBLISH,
                   [this](const auto& post, const auto& photos, const auto& reply) { publish(post, photos, reply); })
      .afterUploading([](const FinishedPost& post, const Reply<Nothing>& ready) {
        sendPhotos(post.photos, post.origin.unlessChanged(ready));
      })
      .then([this](const FinishedPost& post, const TakenPost& taken) { follow(post, taken); })
      .reporting([](const FinishedPost& post, bool isDone) {
        if (!isDone) reportOfPost(post.values, ReportLogData::INFOPUBLISH_GOPUBLISH_CLICK_VIEW, 0);
      })
      .saying([](auto&, const TakenPost& taken) { return taken.words(); });
  merchantGone_ = UserSession::instance().onEnd([this] {
    remembered_ = {};
    locating_.reset();
  });
}

void PostFormModel::loadContact(const Answer<PostContact>& answer) {
  if (!remembered_.name.isEmpty()) return answer(contact());
  const auto contactOf = [](const Json& page) {
    return PostContact{page["ContactName"].text(), page["PhoneNum"].text()};
  };
  web_.get("/house/getcontactandphone").readPage(contactOf, [this, answer](const Outcome<PostContact>& last) {
    if (!last) DLogger::log(QString("请求最后一次发布中的联系人及电话数据失败:%1").arg(last.failure().code));
    // Keep a contact that publish() has stored during this request: it belongs to a newer post than `last`.
    if (last && remembered_.name.isEmpty()) remembered_ = *last;
    answer(contact());
  });
}

PostContact PostFormModel::contact() const {
  const auto either = [](const QString& first, const QString& second) { return first.isEmpty() ? second : first; };
  return {either(vipInfoManager->linkname, remembered_.name), either(vipInfoManager->phone, remembered_.phone),
          !vipInfoManager->phone.isEmpty()};
}

void PostFormModel::locate(int cityId, const Answer<PostSurroundings>& answer) {
  locating_ = {cityId, answer};
  ILocationManager& device = PlatformManager::instance().locationManager();
  device.addEventListener(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &PostFormModel::onLocated));
  device.getNowLocation();
  lookAround();
}

void PostFormModel::lookAround() {
  const std::shared_ptr<LocationVo> fix = PlatformManager::instance().locationManager().vo;
  if (!fix || fix->localInfo.isEmpty() || !locating_) return;  // onLocated() tries again when the city is known
  GetNearVilageReq request;
  request.latitude = fix->b_latitude;
  request.longitude = fix->b_lontitude;
  const auto found = [fix, waiting = *std::exchange(locating_, std::nullopt)](const Outcome<GetNearVilageResp>& near) {
    const auto& [cityId, reply] = waiting;
    const Json known(fix->localInfo);
    // If the merchant is in another city than the post's, the surroundings are of no use.
    const bool isElsewhere = placeOf(known["city"]).displocal_id != cityId;
    if (!near || near->vilage_infos.isEmpty() || isElsewhere) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
    PostSurroundings around{near->vilage_infos.first().vilage_name, std::nullopt};
    if (known["area"].isList()) around.area = PostArea{placeOf(known["area"]), placeOf(known["buss"])};
    reply(around);
  };
  line_.ask<GetNearVilageResp>(IMSocket::sign(), &ISign::GetNearVilage, request, found);
}

void PostFormModel::findArea(const CommunityQuery& query, const Answer<PostArea>& answer) {
  communities_.getCommunity(query.name, query.cityId, 1, [=, this](const Outcome<QList<CommunitySuggestion>>& found) {
    if (!found || found->isEmpty()) return answer(Failure{ResultCode::FAIL_SERVER_DATA});
    const CommunitySuggestion& first = found->first();
    namePlace(first.districtId.value_or(0), [=, this](const Outcome<DispLocal>& district) {
      if (!district) return answer(district.failure());
      namePlace(first.businessAreaId.value_or(0), [=](const Outcome<DispLocal>& zone) {
        answer(zone ? Outcome(PostArea{*district, *zone}) : zone.failure());
      });
    });
  });
}

void PostFormModel::namePlace(int id, const Reply<DispLocal>& reply) {
  if (id <= 0) return reply(DispLocal());
  cityAddressManager->getAddressName(id, bound([id, reply](const QString& name) {
                                       if (name.isEmpty()) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
                                       reply(DispLocal{id, name});
                                     }));
}

void PostFormModel::publish(const FinishedPost& post, const PhotoUploads::Outcome& photos,
                            const Reply<TakenPost>& reply) {
  const PublishData& values = post.values;
  if (!values.contacts.isEmpty()) remembered_.name = values.contacts;
  if (!values.phone.isEmpty()) remembered_.phone = values.phone;
  publisher_.publish(publicationOf(post, photos.serverPaths), [=](const Outcome<PublicationResultData>& result) {
    result ? reply(TakenPost{*result, values, photos.latest}) : reply(result.failure());
  });
}

// Deletes the draft of the published post. Exception: a post from the draft box keeps its draft if the site reviews it
// first, since the site may still refuse it.
void PostFormModel::follow(const FinishedPost& post, const TakenPost& taken) {
  post.origin.taken();
  if (!taken.result.isInReview) reportOfPost(post.values, ReportLogData::INFOPUBLISH_GOPUBLISH_CLICK_VIEW, 1);
  if (!taken.result.isInReview || !post.isFromDraftBox) forgetDraft(post.draft);
  broadcast(OwnPostsEvent::POSTS_CHANGED);
}

}  // namespace velmora
