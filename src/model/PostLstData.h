#pragma once

#include "model/PullDropListDataItem.h"

namespace velmora {

// One of the merchant's posts, as the lists of listings show it.
struct PostLstData : PullDropListDataItem {
  QString tid;
  QString title;
  QString time;  // "MM-DD"
  QString community;
  QString room;
  QString price;
  QProperty<int> status{1};
  int viewNum = 0;  // number of yesterday's visits
  QProperty<int> pushNum;
  QString postUrl;
  QString localName;  // name of the business area that a bid is for, such as 国贸
  QString localId;
  QString dispCateId;
  bool isVip = false;  // the row is in a list that only paying members have
  // Published with a paid membership. The list of ordinary posts shows it, but can neither refresh nor delete it.
  bool isVipPost = false;

  // How often the listing was refreshed as an ordinary, a genuine ("诚信房源") and a tax-free one; -1 if unknown.
  QProperty<int> refreshNum{-1};
  QProperty<int> sincerityRefreshCount{-1};
  QProperty<int> freeOfDutyRefreshCount{-1};
  bool isSincerity = false;  // the merchant has marked the listing as genuine ("诚信房源")
  bool isFreeOfDuty = false;

  // Whether the site lets the merchant refresh and delete the post. Only deleteEnabled is used by a screen.
  QProperty<bool> refreshEnabled{true};
  QProperty<bool> deleteEnabled{true};
  // No screen uses these four: batch mode keeps the selection outside the rows (screens/batch/BatchSelection.h).
  QProperty<bool> pushEnabled{true};
  QProperty<bool> cancelPushEnabled{true};
  QProperty<bool> isBatchStatus;
  bool isSelected = false;

  QString auctionID;
  QString orderDesc;  // the merchant's place in the bidding, such as "第3名"; "未出价" without a bid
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
