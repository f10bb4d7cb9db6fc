#include "chat/hub/RecentMessageListData.h"

#include "model/UserSession.h"
#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {

using namespace RecentMessageType;

namespace {

QString seenKey(int type) {
  return "seenFeed" + QString::number(type);
}

}  // namespace

RecentMessageListData& RecentMessageListData::getInstance() {
  static RecentMessageListData instance;
  return instance;
}

RecentMessageListData::RecentMessageListData()
    : userGone_(UserSession::instance().onEnd([this] {
        recentMessageListArrC->clear();
        newFootprints_ = newSelected_ = false;
      })) {}

void RecentMessageListData::setRows(std::vector<Row> rows) {
  std::stable_sort(rows.begin(), rows.end(), [](const Row& a, const Row& b) { return a->time > b->time; });
  recentMessageListArrC->setItems(rows);
}

RecentMessageListData::Row RecentMessageListData::sameAs(const RecentMessageListVo& row) const {
  return recentMessageListArrC->find([&](const RecentMessageListVo& one) {
    return one.type == row.type && (row.type != RECENT_MESSAGE_CHATMESSAGE || one.partner->uid == row.partner->uid);
  });
}

void RecentMessageListData::updateListData(const Row& row) {
  if (!row) return;
  const Row known = sameAs(*row);
  if (!known) {
    const bool comesBack = row->type == RECENT_MESSAGE_CHATMESSAGE || row->type == RECENT_MESSAGE_ZHINENGTUIJIAN ||
                           row->type == RECENT_MESSAGE_YONGHUTUIJIAN;
    if (comesBack) place(row);
    return;
  }
  // Update the existing row, because the screens hold it: copy each field that a new message may change.
  if (row->type == RECENT_MESSAGE_CHATMESSAGE) {
    const Friend& partner = *row->partner;
    known->title = partner.showName.value().isEmpty() ? partner.account() : partner.showName.value();
    // Clear the presence ("(在线)" or "(离线)"), because the new title does not contain it either.
    known->states.clear();
    known->newMessageDis = partner.recentChatMessage;
    known->newMessageCount = partner.msgNum;
    known->partner = row->partner;
  } else {
    known->newMessageDis = row->newMessageDis;
    known->newMessageCount = row->newMessageCount;
  }
  known->time = row->time;
  place(known);
}

// Moves the row to its place by time, or adds it if it is new. A row that is already in its place stays there, so that
// the list on the screen does not jump.
void RecentMessageListData::place(const Row& row) {
  auto& rows = *recentMessageListArrC;
  const int from = rows.indexOf(row.get());
  int to = 0;
  for (int i = 0; i < rows.count(); ++i)
    if (i != from && rows[i]->time > row->time) ++to;
  if (from != to) {
    if (from >= 0) rows.removeAt(from);
    rows.insertAt(to, row);
  }
  rows.itemUpdated(row.get());
}

void RecentMessageListData::remove(const Row& row, int type) {
  if (!row || row->type != type) return;
  if (const Row known = sameAs(*row)) recentMessageListArrC->removeAt(recentMessageListArrC->indexOf(known.get()));
}

void RecentMessageListData::deleteItem_chatMessage(const Row& row) {
  remove(row, RECENT_MESSAGE_CHATMESSAGE);
}
void RecentMessageListData::deleteItem_zhiNengTuiJiang(const Row& row) {
  remove(row, RECENT_MESSAGE_ZHINENGTUIJIAN);
}
void RecentMessageListData::deleteItem_YonghuTuiJian(const Row& row) {
  remove(row, RECENT_MESSAGE_YONGHUTUIJIAN);
}

bool RecentMessageListData::isNeedNewMsgRmaind(int type) const {
  return (type == RECENT_MESSAGE_FANGKEZUJI && newFootprints_) ||
         (type == RECENT_MESSAGE_YONGHUTUIJIAN && newSelected_);
}

void RecentMessageListData::updataNewMsgRmaind(int type, bool on) {
  if (type == RECENT_MESSAGE_FANGKEZUJI) newFootprints_ = on;
  if (type == RECENT_MESSAGE_YONGHUTUIJIAN) newSelected_ = on;
}

void RecentMessageListData::setSeen(int type, qint64 id) {
  if (id > seen(type)) CustomKeyValueProxy::getInstance().insert(seenKey(type), QString::number(id));
}

qint64 RecentMessageListData::seen(int type) {
  return CustomKeyValueProxy::getInstance().select(seenKey(type)).toLongLong();
}

}  // namespace velmora
