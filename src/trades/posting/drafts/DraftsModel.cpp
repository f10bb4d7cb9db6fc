/*
 * Reads and deletes drafts through PublishProxy for the draft box. The list is answered directly
 * from the store, while opening a single draft also needs its category and so is answered later,
 * from a callback. A draft without a category that can still be found is refused with a message.
 */
#include "posting/drafts/DraftsModel.h"

#include "model/Config.h"
#include "model/DictionaryKey.h"
#include "posting/Reports.h"
#include "sql/proxy/PublishProxy.h"

namespace velmora {

DraftsModel::DraftsModel() {
  serve(DraftEvent::GET_DRAFTS, &DraftsModel::drafts);
  serve(DraftEvent::GET_DRAFT, &DraftsModel::getDraft);
  serve(DraftEvent::DELETE_DRAFT, [](const QString& msgId) -> Outcome<Nothing> {
    if (PublishProxy::getInstance().deletePublishInfo(msgId)) return Nothing();
    return Failure{ResultCode::FAIL_SERVER_DATA, "删除失败，请重试"};
  });
}

void DraftsModel::reportOpening() {
  ReportLog::report(ReportLogData::CAO_GAO_CLICK);
  // Names and values are matched by position: "cid" gets the membership's categories, "vip" gets
  // "1" or "0".
  ReportLog::report(ReportLogData::USE_DRAFTS_VIEW, {"cid", "vip"},
                    {vipUserInfo->userServerCatesValues(), vipUserInfo->isVipBroker ? "1" : "0"});
}

std::vector<PublishData> DraftsModel::drafts() {
  std::vector<PublishData> drafts;
  for (const PublishRow& row : PublishProxy::getInstance().selectPublishMsgByUid(userInfo->selfUid))
    // Only houses and used cars have types below URGENT. Drafts of urgent posts and of job posts are shown by their own
    // forms.
    if (row.type < PostCategory::URGENT) drafts.push_back(row);
  // Sorts by descending time. Drafts with equal times keep the order in which the store returned
  // them.
  std::ranges::stable_sort(drafts, std::greater(), &PublishData::time);
  return drafts;
}

void DraftsModel::getDraft(const QString& msgId, const Answer<DraftEvent::Opening>& answer) {
  const auto rows = PublishProxy::getInstance().selectPublishMsgById(msgId);
  // The site may have accepted the post while this screen was open, and so its draft was deleted.
  if (rows.empty()) return answer(Failure{ResultCode::FAIL_SERVER_DATA, "该草稿已发布或已删除"});
  const auto draft = std::make_shared<PublishData>(rows.front());
  // Two cases are enough, because drafts() lists only used cars and houses.
  const QString listKey =
      draft->type == PostCategory::USED_CAR ? DictionaryKey::POST_TYPE_SHC : DictionaryKey::POST_TYPE_HOUSE;
  // The category is looked up inside the callback, once the list has been read. The lambda copies
  // `draft`, `listKey` and `answer`, since getDraft() may have returned by then.
  publicCateGoryManager->getCateGoryInfo(listKey, bound([=, this](const Outcome<PublicationTypes>& list) {
                                           if (!list)
                                             return answer(Failure{list.failure().code, Config::SERVER_FAIL_TEXT});
                                           // The id is built from the stored type and childDes. A
                                           // null result means that the list has no such category,
                                           // and the draft stays stored.
                                           const auto category = publicCateGoryManager->getPublicationTypeDataById(
                                               PublicationTypeData::idOf(draft->type, draft->childDes));
                                           if (!category)
                                             return answer(Failure{ResultCode::FAIL_SERVER_DATA, "该类别已不能发布"});
                                           answer(DraftEvent::Opening{listKey, category, draft});
                                         }));
}

}  // namespace velmora
