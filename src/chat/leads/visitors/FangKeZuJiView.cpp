#include "chat/leads/visitors/FangKeZuJiView.h"

#include "chat/Reports.h"
#include "chat/leads/LeadEvents.h"
#include "chat/leads/visitors/FangKeZuJiListModel.h"

namespace velmora {

using namespace ChatListEvent;

void FangKeZuJiListRenderer::showRecord() {
  const Record& visitor = record<Record>();
  show({.uid = visitor.formUid,
        .name = visitor.showName,
        .isOnline = visitor.isOnline,
        .time = visitor.time,
        .line = "访问了 " + visitor.title,
        .isNew = visitor.markread == -1});
}

FangKeZuJiView::FangKeZuJiView()
    : LeadList({.feed = RecentMessageType::RECENT_MESSAGE_FANGKEZUJI,
                .title = "访客足迹",
                .icon = "resource3_0/zp/footprints.png",
                .empty = "还没有访客",
                .advice = "有人浏览您的信息时会在这里提醒您。常刷新信息，访客会更多。",
                .nothingToEdit = "您目前没有任何访客足迹。",
                .editReport = ReportLogData::CLICK_FANGKEZUJI_EDIT},
               {INIT_FANGKEZUJI_LIST_DATA, CLICK_FANGKEZUJI_LIST, DELETE_ZUJI_INFO}) {
  addHelp(CLICK_FANGKEZUJI_HELP);
  hear(UPDATA_ZUJI_LIST_BY_CHAT_WINDOW, [this] { loadInFront(); });
}

}  // namespace velmora
