/*
 * Derives the texts and icon paths of customer cards from stored numbers. Origins, needs and
 * follow-up kinds are looked up on each call, so a card holds no copy of these words, except in
 * its first diary entry and in the result of asShown(). Unknown numbers lead to a fallback or an
 * empty text, not to an error.
 */
#include "model/CRMCustomerCardVO.h"

#include "runtime/Clock.h"

namespace velmora {
namespace {

struct CardOrigin {
  const char *name, *firstEntry;
};

CardOrigin cardOriginOf(int from) {
  switch (from) {
    case CRMCustomerFromType::ManualAdd:
      return {"手动添加", "手动添加名片"};
    case CRMCustomerFromType::ChatVisitor:
      return {"Orvane客户", "通过Orvane建立名片"};
    case CRMCustomerFromType::ContactsImport:
    case CRMCustomerFromType::CallHistoryImport:
      return {"通讯录导入", "从通讯录导入名片"};
  }
  return {"未知来源", "建立名片"};
}

struct DiaryKind {
  int ico;
  const char *picture, *text;
};

constexpr DiaryKind DIARY_KINDS[] = {
    {CRMDiaryIco::DefaultFirst, "resource/crm/crmDiaryIcoDefaultFirst.png", "打电话"},
    {CRMDiaryIco::Telephone, "resource/crm/crmDiaryIcoTelephone.png", "打电话"},
    {CRMDiaryIco::PostHouse, "resource/crm/crmDiaryIcoPostHouse.png", "发房源"},
    {CRMDiaryIco::MeetCustomer, "resource/crm/crmDiaryIcoMeetCustomer.png", "见客户"},
    {CRMDiaryIco::Interview, "resource/crm/crmDiaryIcoInterview.png", "面谈"},
    {CRMDiaryIco::LookHouse, "resource/crm/crmDiaryIcoLookHouse.png", "带看房"},
    {CRMDiaryIco::Contract, "resource/crm/crmDiaryIcoContract.png", "签约"},
};

DiaryKind diaryKindOf(int ico) {
  const auto found = std::ranges::find(DIARY_KINDS, ico, &DiaryKind::ico);
  // Empty strings, not null pointers, stand for an unknown kind. For example, 105 gives "签约",
  // while 7 gives an empty path and an empty name.
  return found == std::end(DIARY_KINDS) ? DiaryKind{ico, "", ""} : *found;
}

}  // namespace

QString CRMCustomerNeedType::wordOf(int need) {
  static const QHash<int, QString> words{
      {HouseQiugou, "求购"}, {HouseQiuzu, "求租"}, {HouseChuzu, "出租"}, {HouseChushou, "出售"}};
  return words.value(need);
}

QString CRMCustomerDiarieVO::diaryMiniIcoUrl() const {
  return diaryKindOf(diaryIco).picture;
}

QString CRMCustomerDiarieVO::diaryTypeText() const {
  return diaryKindOf(diaryIco).text;
}

// The first entry keeps the default diaryIco, DefaultFirst. With from = 1 its content is "手动添加名片";
// with the default 0 it is "建立名片".
CRMCustomerCardVO::CRMCustomerCardVO(int from, const QString& name, const QString& tel)
    : cFrom(from),
      cName(name),
      cTel(tel),
      cDiaries{{.diaryTime = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()),
                .diaryContent = cardOriginOf(from).firstEntry}} {}

QString CRMCustomerCardVO::needText() const {
  return cNeed == CRMCustomerNeedType::Manual ? cNeedContent : CRMCustomerNeedType::wordOf(cNeed);
}

QString CRMCustomerCardVO::cFromName() const {
  return cardOriginOf(cFrom).name;
}

CRMCustomerCardVO CRMCustomerCardVO::asShown() const {
  CRMCustomerCardVO shown = *this;
  // name() and needText() read this card, not the copy, so the order of the assignments does not
  // matter. A card without a name, with telephone "123" and need 101, yields "123" and "求购".
  shown.cName = name();
  shown.cNeedContent = needText();
  return shown;
}

}  // namespace velmora
