#pragma once

#include "model/PullDropListDataItem.h"

namespace velmora {

// One of the user's posts, as the listing lists show it.
struct PostLstData : PullDropListDataItem {
  QString tid;
  QString title;
  QString time;  // "MM-DD"
  QString community;
  QString room;
  QString price;
  QProperty<int> status{1};
  int viewNum = 0;  // visits of yesterday
  QProperty<int> pushNum;
  QString postUrl;
  QString localName;  // the district
  QString localId;
  QString dispCateId;
  bool isVip = false;      // the row belongs to a member's list
  bool isVipPost = false;  // the post does

  // How often it was refreshed, in the ordinary, the real-house and the tax-free list; -1 while that is not known.
  QProperty<int> refreshNum{-1};
  QProperty<int> sincerityRefreshCount{-1};
  QProperty<int> freeOfDutyRefreshCount{-1};
  bool isSincerity = false;  // it is in the real-house list
  bool isFreeOfDuty = false;

  // What the row offers.
  QProperty<bool> refreshEnabled{true};
  QProperty<bool> deleteEnabled{true};
  // No screen uses these: batch mode keeps its ticks beside the rows (screens/batch/BatchSelection.h).
  QProperty<bool> pushEnabled{true};
  QProperty<bool> cancelPushEnabled{true};
  QProperty<bool> isBatchStatus;
  bool isSelected = false;

  QString auctionID;
  QString orderDesc;  // the position that was bid for
  ListOf<PostLstData> auctionListData;

  QString refreshNumName() const { return count(refreshNum); }
  QString sincerityRefreshNumName() const { return count(sincerityRefreshCount); }
  QString freeOfDutyRefreshNumName() const { return count(freeOfDutyRefreshCount); }
  QString statusName() const { return status == 1 ? "未推送" : status == 2 ? "已推送" : ""; }
  QString statusTitle() const;

 private:
  static QString count(int number) { return number == -1 ? "-" : QString::number(number); }
};

}  // namespace velmora
