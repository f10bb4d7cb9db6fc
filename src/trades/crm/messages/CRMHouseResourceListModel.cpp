#include "crm/messages/CRMHouseResourceListModel.h"

#include "crm/phone/CRMCommunicationUtils.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "runtime/DLogger.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

Page<CRMHouseListVO> titledAmong(const QList<CrmPostInfo>& posts) {
  Page<CRMHouseListVO> page{.rows = {}, .more = posts.size() >= CRMHouseResourceListModel::POSTS_TO_A_PAGE};
  for (const CrmPostInfo& post : posts) {
    if (post.title.isEmpty()) continue;
    CRMHouseListVO& row = *page.rows.emplace_back(std::make_shared<CRMHouseListVO>());
    row.title = post.title;
    row.id = row.url = post.url;
  }
  return page;
}

}  // namespace

CRMHouseResourceListModel::CRMHouseResourceListModel() {
  serve(CRMCustomerEvents::GET_MORE_HOURSE,
        [this](const PageQuery<>& query, auto answer) { fetchPage(query, answer); });
  serve(CRMCustomerEvents::GET_SMSCONTENT_SHORTURL, &CRMHouseResourceListModel::shorten);
}

void CRMHouseResourceListModel::fetchPage(const PageQuery<>& query, const Reply<Page<CRMHouseListVO>>& answer) {
  line_.ask<GetCrmPostListResp>(
      IMSocket::vip(), &IVip::getCrmPostList,
      CRMCommunicationUtils::postsRequest(vipUserInfoManager->vipUserInfo->vipType, query.number, query.size),
      [answer](const Outcome<GetCrmPostListResp>& reply) {
        reply ? answer(titledAmong(reply->post_list)) : answer(reply.failure());
      });
}

void CRMHouseResourceListModel::shorten(const std::shared_ptr<CRMHouseListVO>& post, const Reply<Nothing>& answer) {
  line_.ask<GetShortUrlResp>(IMSocket::vip(), &IVip::getShortUrl, GetShortUrlReq{{}, post->url},
                             [post, answer](const Outcome<GetShortUrlResp>& reply) {
                               if (!reply)
                                 DLogger::log(QString("获取短连接错误%1").arg(reply.failure().serverCode));
                               else if (isShortLink(reply->short_url))
                                 post->url = reply->short_url;
                               answer(Nothing());
                             });
}

}  // namespace velmora
