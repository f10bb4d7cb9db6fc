#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QList>

namespace velmora {

namespace CRMCustomerFromType {
enum : int { ManualAdd = 1, ChatVisitor = 2, ContactsImport = 3, CallHistoryImport = 4 };
}

namespace CRMCustomerNeedType {
enum : int { Manual = 0, HouseQiugou = 101, HouseQiuzu = 102, HouseChuzu = 103, HouseChushou = 104 };
// Empty for a need that has no fixed word.
QString wordOf(int need);
}  // namespace CRMCustomerNeedType

namespace CRMDiaryIco {
enum : int {
  DefaultFirst = 0,
  Telephone = 1,
  PostHouse = 101,
  MeetCustomer = 102,
  Interview = 103,
  LookHouse = 104,
  Contract = 105,
};
}

// How the screen of a customer card opens it: as one that is not stored yet, or as one that is.
namespace CustomerInfoShowType {
inline constexpr char ADD_NEW[] = "add_new";
inline constexpr char SHOW_DETAIL[] = "show_detail";
}  // namespace CustomerInfoShowType

// One follow-up: what the merchant did with a customer, and when.
struct CRMCustomerDiarieVO {
  int diaryIco = CRMDiaryIco::DefaultFirst;
  QDateTime diaryTime = {};
  QString diaryContent = {};

  // Both are empty for an unknown kind.
  QString diaryMiniIcoUrl() const;
  QString diaryTypeText() const;

  bool operator==(const CRMCustomerDiarieVO&) const = default;
};

// A card of the merchant's customer book. There is one to a telephone number. CardXml stores it,
// and CARD_TEXTS names its fields.
struct CRMCustomerCardVO {
  // Its diary begins with an entry that tells of its making.
  explicit CRMCustomerCardVO(int from = 0, const QString& name = {}, const QString& tel = {});

  int cFrom;  // a CRMCustomerFromType
  QString cName, cTel;
  int cNeed = CRMCustomerNeedType::HouseQiugou;
  QString cNeedContent;                 // counts for the need Manual only
  QString cRemand;                      // the merchant's note
  QList<CRMCustomerDiarieVO> cDiaries;  // newest first
  double editTime = 0;                  // of the last save, milliseconds since the epoch

  // As they are shown and stored.
  const QString& name() const { return cName.isEmpty() ? cTel : cName; }
  QString needText() const;
  QString cFromName() const;
  // With its name and its need as they are shown.
  CRMCustomerCardVO asShown() const;

  bool operator==(const CRMCustomerCardVO&) const = default;
};

}  // namespace velmora
