#include "car/sourcing/detail/CollectCarDetailModel.h"

#include "car/Reports.h"
#include "events/Reports.h"

namespace velmora {
namespace {

// Sends the usage report that the dealer has opened a car's page, with the car's brand and series. After one of the
// failures below, both are empty. After any other failure, nothing is reported.
void reportLook(const Outcome<OfferedCar>& car) {
  if (!car && !QList<int>{ResultCode::TIMEOUT, ResultCode::FAIL_OFFLINE, ResultCode::FAIL_SERVER_DATA}.contains(
                  car.failure().code))
    return;
  ReportLog::report(ReportLogData::CAR_COLLECT_DETAIL_VIEW, {"brand", "line"},
                    {car ? car->brand : QString(), car ? car->series : QString()});
}

}  // namespace

CollectCarDetailModel::CollectCarDetailModel() : SourcingModel({"查询车源信息失败"}) {
  serve(CollectCarEvent::GET_COLLECT_CAR_DETAIL_INFO, &CollectCarDetailModel::getDetailInfo);
  serve(CollectCarEvent::GET_FRIEND, [this](const QString& uid, auto answer) { friendTempInfo->find(uid, answer); });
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

}  // namespace velmora
