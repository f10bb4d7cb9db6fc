/*
 * Serves the category list and decides where a chosen category leads. The choice arrives as an id
 * and is looked up after the list has been read again. Then showPublicationView() opens the form,
 * opens the choice of a city, or returns a failure for the screen to show.
 */
#include "posting/category/PostTypeModel.h"

#include "model/Config.h"
#include "posting/PostRoads.h"
#include "posting/PostingPages.h"
#include "runtime/DLogger.h"

namespace velmora {

PostTypeModel::PostTypeModel() {
  serve(PostTypeEvent::GET_CATEGORIES, [this](const QString& listKey, auto answer) {
    // Answers at once when offline, without asking the manager.
    if (userInfo->isOffline()) return answer(Failure{ResultCode::FAIL_OFFLINE, Config::VELMORA_OFFLINE_TEXT});
    publicCateGoryManager->getCateGoryInfo(listKey, answer);
  });
  // Read the list again: a newer one, with newer templates, may have come since the screen was opened.
  serve(PostTypeEvent::PUBLISH_IN, [this](const ChosenCategory& chosen, auto answer) {
    publicCateGoryManager->getCateGoryInfo(
        chosen.listKey, bound([=, this](const auto&) {
          answer(showPublicationView(chosen.listKey, publicCateGoryManager->getPublicationTypeDataById(chosen.id)));
        }));
  });
}

Outcome<Nothing> PostTypeModel::showPublicationView(const QString& listKey,
                                                    const std::shared_ptr<PublicationTypeData>& category) {
  if (!category) return Failure{ResultCode::FAIL_SERVER_DATA};
  const bool isMember = vipUserInfo->isVipBroker;
  // The order matters. A member whose service covers the category skips the choice of a city, as
  // the service determines it. A house member without that service is refused, and everyone else,
  // including members in other industries, posts as a non-member.
  if (isMember && vipUserInfo->checkSupportUserServer(category->cateID)) {
    DLogger::log("属于VIP发布");
    const int cityId = vipUserInfo->getCityByCate(category->cateID);
    // Here -1 stands for no city, so it must not reach the form.
    if (cityId == -1) return Failure{ResultCode::FAIL_SERVER_DATA, "获取购买城市信息异常"};
    openPostForm(listKey, category, cityId, true);
  } else if (isMember && vipUserInfo->isHouseVipBroker && userInfo->industryId == BaseIdentityChooseType::HOUSE) {
    DLogger::log("提示未购买该服务");
    return Failure{ResultCode::FAIL_CLIENT, "您尚未购买相关VIP服务，如有需要请联系销售。"};
  } else {
    DLogger::log("普通发布");
    broadcast(IMEvent::ENTER_CHOOSE_CITY_VIEW, listKey, category, false);
  }
  // Success means that the next screen was requested, not that a post exists.
  return Nothing();
}

}  // namespace velmora
