#include "house/detail/EstateDetailModel.h"

#include "events/IMEvent.h"
#include "events/ReportLogData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Settings.h"
#include "runtime/DLogger.h"
#include "services/membership/MemberPosts.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

Outcome<QString> verdict(bool done, const QString& words) {
  if (done) return words;
  return Failure{ResultCode::FAIL_OTHER_SERVER, words};
}

Outcome<QString> pushVerdict(const Json& page) {
  const QString words = page["msg"].text();
  return verdict(!words.isEmpty() && page["bizCode"] == 0, words);
}

// A refresh is done only with the code as a text.
Outcome<QString> refreshVerdict(const Json& page) {
  const QString words = page["msg"].text();
  ReportLog::mtrace(QStringList{words, page["bizCode"].text(), page["errorCode"].text()}.join(' '));
  return verdict(!words.isEmpty() && page["bizCode"].value() == "0", words);
}

void takeMarks(const FangChanPostInfo& post, HousePostLstData& listing) {
  for (const RefreshCount& count : post.new_refresh_count) {
    if (count.qrn_type == QRNType::QRN_FREETAX) {
      listing.isFreeOfDuty = true;
      listing.freeOfDutyRefreshCount = count.refresh_count;
    } else if (count.qrn_type == QRNType::QRN_REALHOUSE) {
      listing.isSincerity = true;
      listing.sincerityRefreshCount = count.refresh_count;
    } else if (count.qrn_type == QRNType::QRN_PUSH) {
      listing.status = HousePostLstData::PUSHED;
      listing.refreshNum = count.refresh_count;
    }
  }
}

Outcome<Json> pushStateIn(const Json& page) {
  if (!page.isObject()) {
    DLogger::log("数据解析失败");
    return Failure{ResultCode::FAIL_SERVER_DATA};
  }
  if (page["result"].text() != "error") return page["data"];
  DLogger::log("服务器返回错误：" + page["reason"].text());
  return Failure{ResultCode::FAIL_OTHER_SERVER};
}

HousePromotionData promotionOf(const Json& state, const HousePostLstData& listing) {
  return {.postid = listing.tid,
          .posttitle = listing.title,
          .currentstatename = state["state"].text(),
          .currentstateid = state["stateId"].toInt(),
          .canuse = state["canUse"].text(),
          .toptipmsg = state["topTipMsg"].text(),
          .desc = state["desc"].text()};
}

}  // namespace

EstateDetailModel::EstateDetailModel() {
  using namespace EstateDetailEvent;
  using This = EstateDetailModel;
  serve(GET_MARKS, &This::getMarks);
  serve(GET_PUSH_STATE, &This::getPushState);
  serve(GET_PROMOTIONS, &This::getPostOtherStateInfo);
  serve(GET_PICTURE,
        [this](const Estate& estate, auto answer) { getPostThumbnail(web_, estate.listing->tid, answer); });
  serve(REFRESH, &This::refresh);
  serve(PUSH, &This::push);
  serve(CANCEL_PUSH, &This::cancelPush);
  serve(MARK, &This::mark);
  serve(DELETE, &This::remove);
  serve(SPECIFIC_ESTATE_AUCTIONS_REQUEST, &This::getBids);
  serve(ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST, [this](const Estate& estate, auto answer) {
    estateAuctionService->locationsListInfoRequest(estate.category->vidAbb(), estate.listing->tid, answer);
  });
  serve(ADD_NEW_AUCTION_SUGGEST_REQUEST, &This::applyForBid);
}

Call EstateDetailModel::askPromotions(const char* path, Parameters form) {
  form.append({"productId", vipUserInfo->pid});
  return relay_.post(Settings::instance().promotionServer + path, form).within(POST_CHANGE_PATIENCE_MS);
}

// Reading

void EstateDetailModel::getMarks(const Estate& estate, const Reply<Nothing>& reply) {
  GetFangChanPostInfoReq request;
  request.post_id = {estate.listing->tid};
  request.get_refresh_count = true;
  const auto take = [=, this, asked = changes_](const Outcome<GetFangChanPostInfoResp>& told) {
    if (!told) return reply(told.failure());
    if (asked != changes_) return getMarks(estate, reply);
    if (!told->post_infos.isEmpty()) takeMarks(told->post_infos.first(), *estate.listing);
    reply(Nothing{});
  };
  relay_.ask<GetFangChanPostInfoResp>(IMSocket::vip(), &IVip::getFangChanPostInfo, request, take);
}

void EstateDetailModel::getPushState(const Estate& estate, const Reply<Nothing>& reply) {
  const auto take = [=, this, asked = changes_](const Outcome<Json>& state) {
    if (!state) return reply(state.failure());
    if (asked != changes_) return getPushState(estate, reply);
    HousePostLstData& listing = *estate.listing;
    listing.status = (*state)["isPromote"].flag() ? HousePostLstData::PUSHED : HousePostLstData::NOT_PUSHED;
    listing.refreshNum = (*state)["refreshedCount"].toInt(listing.refreshNum);
    reply(Nothing{});
  };
  askPromotions("/infoispromte", {{"cateId", estate.category->vid}, {"infoId", estate.listing->tid}})
      .readPage(pushStateIn, take);
}

void EstateDetailModel::getPostOtherStateInfo(const Estate& estate,
                                              const Reply<std::optional<EstatePromotions>>& reply) {
  const auto promotionsOf = [listing = estate.listing](const Json& states) -> Outcome<std::optional<EstatePromotions>> {
    if (!states.hasValue()) return std::optional<EstatePromotions>();
    return std::optional(EstatePromotions{promotionOf(states["top"], *listing), promotionOf(states["advt"], *listing)});
  };
  relay_
      .get(Config::WF_SERVER_URL() + "/business/getstate",
           {{"source", Config::clientType}, {"uid", userInfo->selfUid}, {"infoid", estate.listing->tid}})
      .read(promotionsOf, reply);
}

void EstateDetailModel::getBids(const Estate& estate, const Reply<Nothing>& reply) {
  const auto take = [listing = estate.listing, reply](const Outcome<Bids>& bids) {
    if (!bids) return reply(bids.failure());
    listing->auctionListData.setItems({bids->begin(), bids->end()});
    reply(Nothing{});
  };
  estateAuctionService->specificEstateListRequest(estate.category->vidAbb(), estate.listing->tid, take);
}

// Changing

Reply<QString> EstateDetailModel::carryOut(const Estate& estate, const Change& change, const Reply<QString>& reply) {
  return [=, this](const Outcome<QString>& done) {
    if (change.reportKey) estate.report(change.reportKey, bool(done));
    if (done) {
      ++changes_;
      if (change.apply) change.apply(*estate.listing);
      broadcast(IMEvent::POST_STATUS_CHANGE_SUCCESS, estate.listing, QString(change.type));
    }
    reply(done);
  };
}

void EstateDetailModel::refresh(const Estate& estate, const Reply<QString>& reply) {
  const auto count = [](HousePostLstData& listing) {
    if (listing.refreshNum >= 0 && listing.refreshNum < INT_MAX) listing.refreshNum = listing.refreshNum + 1;
  };
  const Change change{PostLstStatusType::VIPPOST_REFRESH, ReportLogData::REFRESH_VIPPOST_OVER, count};
  askPromotions("/refresh", {{"infoId", estate.listing->tid}})
      .readPage(refreshVerdict, carryOut(estate, change, reply));
}

void EstateDetailModel::push(const EstatePush& push, const Reply<QString>& reply) {
  const Change change{PostLstStatusType::VIPPOST_PUSH, ReportLogData::PUSH_VIPPOST_OVER,
                      [](HousePostLstData& listing) { listing.status = HousePostLstData::PUSHED; }};
  askPromotions("/promote", {{"infoId", push.estate.listing->tid}, {"promotionDays", push.days}})
      .readPage(pushVerdict, carryOut(push.estate, change, reply));
}

void EstateDetailModel::cancelPush(const Estate& estate, const Reply<QString>& reply) {
  const Change change{PostLstStatusType::VIPPOST_CANCELPUSH, ReportLogData::CANCELPUSH_VIPPOST_OVER,
                      [](HousePostLstData& listing) { listing.status = HousePostLstData::NOT_PUSHED; }};
  askPromotions("/cancelpromote", {{"infoId", estate.listing->tid}})
      .readPage(pushVerdict, carryOut(estate, change, reply));
}

void EstateDetailModel::mark(const EstateMarking& marking, const Reply<QString>& reply) {
  const Estate& estate = marking.estate;
  const EstateMark& mark = *EstateMark::of(*estate.category);
  OperatorFangChanPostReq request;
  request.post_id = estate.listing->tid;
  request.qrn_type = mark.qrnType;
  request.op_type = marking.on ? FangChanPostOpType::OP_SET : FangChanPostOpType::OP_CANCLE;
  request.city_id = vipUserInfo->getUseQRNServersCityId(mark.qrnType);
  request.cate_id = estate.category->vid.toInt();  // 0 for the two kinds of rent together
  request.username = userInfo->account;
  request.passwd = userInfo->password;
  request.timeOut = POST_CHANGE_PATIENCE_MS;
  const Change change{marking.on ? mark.setChange : mark.cancelChange, nullptr,
                      [&mark, on = marking.on](HousePostLstData& listing) { listing.*mark.isSet = on; }};
  relay_.ask<OperatorFangChanPostResp>(IMSocket::vip(), &IVip::operatorFangchanPost, request,
                                       [end = carryOut(estate, change, reply)](const auto& told) {
                                         end(told ? verdict(told->error_code == 0, told->error_msg) : told.failure());
                                       });
}

void EstateDetailModel::remove(const Estate& estate, const Reply<QString>& reply) {
  const Change change{PostLstStatusType::VIPPOST_DELETE, ReportLogData::DELETE_VIPPOST_OVER, nullptr};
  deleteMemberPost(relay_, estate.listing->tid, [end = carryOut(estate, change, reply)](const Outcome<Nothing>& done) {
    done ? end(QString()) : end(done.failure());
  });
}

void EstateDetailModel::applyForBid(const BidApplication& application, const Reply<Nothing>& reply) {
  const auto listing = application.estate.listing;
  const QString zoneId = QString::number(application.zone.displocal_id);
  const auto take = [=, zoneName = application.zone.displocal_name](const Outcome<QString>& bidId) {
    if (!bidId) return reply(bidId.failure());
    listing->auctionID = *bidId;
    listing->localId = zoneId;
    listing->localName = zoneName;
    reply(Nothing{});
  };
  estateAuctionService->applyNewAuctionIdRequest(zoneId, listing->tid, take);
}

}  // namespace velmora
