#pragma once

#include <QtCore/QDateTime>
#include <QtCore/QList>

namespace velmora {

namespace CRMCustomerFromType {
enum : int { ManualAdd = 1, ChatVisitor = 2, ContactsImport = 3, CallHistoryImport = 4 };
}

namespace CRMCustomerNeedType {
enum : int { Manual = 0, HouseQiugou = 101, HouseQiuzu = 102, HouseChuzu = 103, HouseChushou = 104 };
// Returns the word for a need, such as "求购"; empty for Manual and for an unknown need.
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

// Whether the screen of a customer card opens with a new card or with a stored one.
namespace CustomerInfoShowType {
inline constexpr char ADD_NEW[] = "add_new";
inline constexpr char SHOW_DETAIL[] = "show_detail";
}  // namespace CustomerInfoShowType

// One follow-up: what the merchant did with a customer, and when.
struct CRMCustomerDiarieVO {
  int diaryIco = CRMDiaryIco::DefaultFirst;
  QDateTime diaryTime = {};
  QString diaryContent = {};

  // Return the icon's path and the name of the follow-up's kind; both are empty for an unknown kind.
  QString diaryMiniIcoUrl() const;
  QString diaryTypeText() const;

  bool operator==(const CRMCustomerDiarieVO&) const = default;
};

// A customer in the merchant's customer book. There is one card for each telephone number. CARD_TEXTS lists the text
// fields that are stored and shown in the card's form.
struct CRMCustomerCardVO {
  // Creates a card with one entry in cDiaries, which says how the card was created.
  explicit CRMCustomerCardVO(int from = 0, const QString& name = {}, const QString& tel = {});

  int cFrom;  // a CRMCustomerFromType
  QString cName, cTel;
  int cNeed = CRMCustomerNeedType::HouseQiugou;
  QString cNeedContent;                 // used only if cNeed is Manual
  QString cRemand;                      // the merchant's note
  QList<CRMCustomerDiarieVO> cDiaries;  // the entry added last comes first
  double editTime = 0;                  // time of the last save, milliseconds since 1970

  // Return the texts that are shown for the name, the need and the origin.
  const QString& name() const { return cName.isEmpty() ? cTel : cName; }
  QString needText() const;
  QString cFromName() const;
  // Returns a copy in which cName and cNeedContent are replaced by name() and needText(). CardXml stores such a copy.
  CRMCustomerCardVO asShown() const;

  bool operator==(const CRMCustomerCardVO&) const = default;
};

}  // namespace velmora
