#include "chat/leads/selected/YongHuTuiJianView.h"

#include "chat/Reports.h"
#include "chat/leads/LeadEvents.h"
#include "utils/TimeShift.h"

namespace velmora {

using namespace ChatListEvent;

void YongHuTuiJianListRenderer::showRecord() {
  const Record& customer = record<Record>();
  show({.uid = customer.fromUid,
        .name = customer.showName,
        .isOnline = customer.isOnline,
        .time = DistanceTimeNow::getFormatTime(customer.time),
        .line = customer.message,
        .isNew = customer.markread == -1});
}

YongHuTuiJianView::YongHuTuiJianView()
    : LeadList({.feed = RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN,
                .title = "精选客户",
                .icon = "resource3_0/zp/userRecommend.png",
                .empty = "还没有精选客户",
                .advice = "保持在线，我们会为您挑选意向明确的客户。",
                .nothingToEdit = "您目前没有任何精选客户",
                .editReport = ReportLogData::CLICK_YONGHUTUIJIAN_EDIT},
               {INIT_YONGHUTUIJIAN_LIST_DATA, CLICK_YONGHUTUIJIAN_LIST, DELETE_YHTJ_INFO}) {
  hear(REFRESH_YHTJ_LIST, [this] { loadInFront(); });
}

}  // namespace velmora
