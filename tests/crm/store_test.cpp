/*
 * Checks how customer cards become XML and are read back, and how the store keeps them in the
 * table `customers`. The StoredForm tests use CardXml alone. The CardStore tests log in first, and
 * several plant rows or faults with SQL, past the store, to see that a refused write changes
 * nothing.
 */
#include "BookStory.h"
#include "crm/store/CardXml.h"

namespace velmora {
namespace {

constexpr char CARD[] = "com.velmora.mobile.buss.crm.model.vo.CRMCustomerCardVO";
constexpr char DIARY[] = "com.velmora.mobile.buss.crm.model.vo.CRMCustomerDiarieVO";

TEST(StoredForm, IsWrittenAsTheDatabasesOfPhonesHoldIt) {
  CRMCustomerCardVO card(CRMCustomerFromType::ChatVisitor, {}, "138");
  card.editTime = 1394000000123;
  // The 7 milliseconds are written as .7, without leading zeros, and must not come back as 700.
  card.cDiaries[0].diaryTime = {QDate(2014, 3, 5), QTime(9, 4, 3, 7)};
  // The control character, the unpaired surrogate and U+FFFF are dropped, since XML cannot hold
  // them. The emoji is a complete surrogate pair and stays.
  card.cRemand = QString("a\x01&") + QChar(0xD83D) + QChar(0xFFFF) + "😀";
  EXPECT_EQ(
      CardXml::write(card),
      QString("<%1><editTime>1394000000123</editTime><cDiaries><%2><diaryContent>通过Orvane建立名片</diaryContent>"
              "<diaryTime>2014-03-05 09:04:03.7</diaryTime><diaryIco>0</diaryIco></%2></cDiaries><cEdited/>"
              "<cFrom>2</cFrom><cNeed>101</cNeed><cName>138</cName><cTel>138</cTel><cNeedContent>求购</cNeedContent>"
              "<cRemand>a&amp;😀</cRemand></%1>")
          .arg(CARD, DIARY));
  EXPECT_EQ(CardXml::read(CardXml::write(card))->cDiaries, card.cDiaries);
}

TEST(StoredForm, IsReadInAnyOrderAndWithGaps) {
  // Unusable values give defaults: need -1 reads as 求购, time NaN as 0, icon -1 as Telephone. The
  // null entry yields no diary, and the number stands in for the missing name.
  const auto card = CardXml::read(QString("<x class='%1'>\n <cTel>1</cTel> <cFromName>x</cFromName> <cNeed>-1</cNeed>"
                                          "<editTime>NaN</editTime> <cDiaries>\n <null/> <%2> <diaryIco>-1</diaryIco>"
                                          "</%2> </cDiaries></x>")
                                      .arg(CARD, DIARY));
  ASSERT_TRUE(card);
  EXPECT_EQ(card->name() + card->needText() + card->cFromName(), "1求购未知来源");
  EXPECT_EQ(card->editTime, 0);
  EXPECT_THAT(card->cDiaries, ElementsAre(CRMCustomerDiarieVO{CRMDiaryIco::Telephone}));
  EXPECT_EQ(CardXml::read(QString("<%1/>").arg(CARD))->cDiaries.at(0).diaryContent, "建立名片");
  const QString ownWords = "<%1><cNeed/><cNeedContent>近地铁</cNeedContent></%1>";
  EXPECT_EQ(CardXml::read(ownWords.arg(CARD))->needText(), "近地铁");
  for (const QString& text : {QString(), QString("<other/>"), QString("<%1><cTel>").arg(CARD)})
    EXPECT_FALSE(CardXml::read(text));
}

class CardStore : public BookStory {
 protected:
  void SetUp() override { logIn(demo::OTHER); }
  static QStringList numbers() {
    QStringList all;
    for (const auto cards = store().selectCustomers().value(); const CardPtr& card : cards) all += card->cTel;
    return all;
  }
};

// The two planted rows are missing from numbers() but still hold 1000 and 1001. Single writes
// therefore fail, while the import succeeds with nothing added.
TEST_F(CardStore, ARowThatCannotBeReadIsNeverReplaced) {
  ASSERT_TRUE(userTable().write("INSERT INTO customers(tel, data) VALUES ('1000', '<torn'), ('1001', NULL)"));
  give("甲", "7");
  const auto before = table();
  EXPECT_THAT(numbers(), ElementsAre("7"));
  EXPECT_FALSE(store().insterCustomerData(strangers(1)[0]));
  EXPECT_FALSE(store().updateCustomerData("7", strangers(1)[0]));
  EXPECT_EQ(store().insterCustomersData(strangers(2))->added, 0);
  EXPECT_EQ(table(), before);
}

// Numbers are compared without spaces, hyphens and the prefix +86, so the three spellings here
// mean one customer.
TEST_F(CardStore, AnEarlierCardHoldsItsNumberHoweverItIsWritten) {
  const CRMCustomerCardVO same(0, "乙", "13800001003"), other(0, "丙", "+86 138-0000-1003");
  ASSERT_TRUE(userTable().write("INSERT INTO customers(tel, data) SELECT '138 0000 1003', ?", CardXml::write(same)));
  give("甲", "7");
  EXPECT_EQ(store().insterCustomerData(same).failure().text, "该联系人已存在!");
  EXPECT_EQ(store().updateCustomerData("7", other).failure().text, "该联系人已存在!");
  EXPECT_EQ(store().insterCustomersData({other, same})->added, 0);
  // The row is addressed by its stored spelling, and a card does not clash with itself.
  EXPECT_TRUE(store().updateCustomerData("138 0000 1003", same));
  EXPECT_THAT(numbers(), ElementsAre("7", "13800001003"));
}

TEST_F(CardStore, AWriteThatFailsHalfWayLeavesNothingBehind) {
  give("甲", "7");
  const auto before = table();
  // The import fails at its second card, so the first one, 1000, must be undone. The update to
  // 1001 needs an insertion too, and 7 must survive its failure.
  breakTable("INSERT", "NEW.tel = '1001'");
  EXPECT_FALSE(store().insterCustomersData(strangers(3)));
  EXPECT_THAT(numbers(), ElementsAre("7"));
  EXPECT_FALSE(store().updateCustomerData("7", strangers(2)[1]));
  EXPECT_EQ(table(), before);
  EXPECT_THAT(numbers(), ElementsAre("7"));
}

TEST_F(CardStore, AFailedReadIsNoEmptyBook) {
  give("甲", "7");
  // Reading now fails, and an import must fail as well instead of starting from zero cards.
  ASSERT_TRUE(userTable().write("ALTER TABLE customers RENAME TO away"));
  openCards();
  see("客户名片加载失败，请重新尝试");
  EXPECT_FALSE(store().insterCustomersData(strangers(1)));
  ASSERT_TRUE(userTable().write("ALTER TABLE away RENAME TO customers"));
  give("乙", "8");
  tap("重试");
  see("甲");
  see("乙");
}

// The limit of 300 applies to the cards present before an import and, separately, to those it
// adds: 298 + 1 = 299 lets it start, and it adds 2000 to 2299.
TEST_F(CardStore, TheLimitHoldsBeforeAnImportAndWithinIt) {
  EXPECT_FALSE(store().insterCustomersData(strangers(298))->isFull);
  give("甲", "7");
  auto batch = strangers(400, 2000);
  // This repeated 2000 is skipped without using up a place, and 客2000 stays at index 299.
  batch.insert(batch.begin() + 1, CRMCustomerCardVO(0, "同号", "2000"));
  const auto imported = store().insterCustomersData(batch);
  EXPECT_EQ(imported->added, 300);
  EXPECT_TRUE(imported->isFull);
  EXPECT_EQ(numbers().last(), "2299");
  EXPECT_EQ(store().selectCustomers()->at(299)->cName, "客2000");
  EXPECT_EQ(store().insterCustomersData(strangers(1, 5000)).failure().text, "客户名片已达到300条上限!");
  EXPECT_EQ(store().insterCustomerData(strangers(1, 5000)[0]).failure().text, "客户名片已达到300条上限!");
  EXPECT_TRUE(store().updateCustomerData("7", strangers(1, 5000)[0]));
}

}  // namespace
}  // namespace velmora
