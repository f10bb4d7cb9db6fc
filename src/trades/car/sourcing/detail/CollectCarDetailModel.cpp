#include "car/sourcing/detail/CollectCarDetailModel.h"

#include "car/CarReportLogData.h"
#include "events/ReportLogData.h"

namespace velmora {
namespace {

// A look counts also when nothing came of it, unless the server or the way to it has plainly failed.
void reportLook(const Outcome<OfferedCar>& car) {
  if (!car && !QList<int>{ResultCode::TIMEOUT, ResultCode::FAIL_OFFLINE, ResultCode::FAIL_SERVER_DATA}.contains(
                  car.failure().code))
    return;
  CarReportLogData::send(ReportLogData::CAR_COLLECT_DETAIL_VIEW, {"brand", "line"},
                         {car ? car->brand : QString(), car ? car->series : QString()});
}

}  // namespace

CollectCarDetailModel::CollectCarDetailModel() : SourcingModel({"查询车源信息失败"}) {
  serve(CollectCarEvent::GET_COLLECT_CAR_DETAIL_INFO, &CollectCarDetailModel::getDetailInfo);
  serve(CollectCarEvent::GET_FRIEND, &CollectCarDetailModel::getFriend);
}

void CollectCarDetailModel::getDetailInfo(const QString& infoid, const Answer<OfferedCar>& answer) {
  const QString path = "/ershouche/getpostdetailinfo";
  const Reply<OfferedCar> report = [answer](const Outcome<OfferedCar>& car) {
    reportLook(car);
    answer(car);
  };
  fetch(web_.get(path, {{"infoid", infoid}}).traced("获取收车详细信息URL:" + path + " infoid:" + infoid),
        "收车详情页接口返回:", OfferedCar::of, report);
}

void CollectCarDetailModel::getFriend(const QString& uid, const Answer<std::shared_ptr<Friend>>& answer) {
  if (!UserInfo::isOnline) return answer(Failure{ResultCode::FAIL_OFFLINE});
  if (const auto seller = friendTempInfo->contactOf(uid)) return answer(seller);
  friendTempInfo->queryUserTempInfo({uid}, bound([this, uid, answer](const FriendTempInfoManager::People&) {
                                      const auto seller = friendTempInfo->contactOf(uid);
                                      seller ? answer(seller) : answer(Failure{ResultCode::FAIL_SERVER_DATA});
                                    }));
}

}  // namespace velmora
