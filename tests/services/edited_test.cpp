#include "services/changes/Edited.h"

namespace velmora {
namespace {

struct Shop {
  QString name, street, city;

  bool operator==(const Shop&) const = default;
};

Parameters fieldsOf(const Shop& shop) {
  return {{"name", shop.name}, {"street", shop.street}, {"city", shop.city}};
}

QString sent(const Edited<Shop>& shop, const Shop& now) {
  return pairsOf(shop.fieldsOver(now, fieldsOf, {{"city", "street"}})).join(' ');
}

const Shop READ{"A", "Long Street", "Rome"}, MOVED{"A", "Main Street", "Oslo"};

TEST(AnEditedRecord, KeepsWhatHasChangedElsewhereAndNeverHalfAPlace) {
  const struct {
    Shop his, now;
    const char* sent;
  } cases[] = {
      {READ, MOVED, "name=A street=Main Street city=Oslo"},
      {{"B", READ.street, READ.city}, MOVED, "name=B street=Main Street city=Oslo"},
      {{"A", "Short Street", "Rome"}, MOVED, "name=A street=Short Street city=Rome"},
      {{"B", READ.street, READ.city}, {"C", READ.street, READ.city}, "name=B street=Long Street city=Rome"},
  };
  for (const auto& one : cases) EXPECT_EQ(sent(Edited<Shop>(READ).saving(one.his), one.now), one.sent);
}

// The server may have stored the first edit without answering. So an edit back to the former value is sent, too.
TEST(AnEditedRecord, CanBePutBackAfterSilence) {
  const Shop renamed{"B", READ.street, READ.city};
  Edited<Shop> shop = READ;
  shop.saving(renamed);
  EXPECT_TRUE(sent(shop.saving(READ), renamed).startsWith("name=A"));

  shop = READ;
  shop.saving(renamed);
  shop.saved(renamed);
  EXPECT_EQ(shop.stored(), renamed);
  EXPECT_TRUE(sent(shop.saving(renamed), {"C", "", ""}).startsWith("name=C"));
  shop.saving(READ);
  shop.saved(renamed);  // the answer to saving(renamed); saving(READ) has no answer yet
  EXPECT_TRUE(sent(shop.saving(renamed), READ).startsWith("name=B"));
}

// Right before an edited record is saved, the app reads the server's version of it. If that fails, the edited record is
// saved all the same, except after a refusal, or if the app has to reconnect first.
TEST(AnEditedRecord, IsSavedAsTheFormShowsItUnlessTheServerRefuses) {
  const std::pair<Failure, bool> cases[] = {
      {{ResultCode::TIMEOUT}, true},
      {{ResultCode::FAIL_SERVER_DATA}, true},
      {{ResultCode::FAIL_RECONNECT}, false},
      {{ResultCode::FAIL_OFFLINE}, false},
      {{ResultCode::FAIL_OTHER_SERVER, "gone"}, false},
  };
  for (const auto& [failure, isSaved] : cases) {
    bool saved = false;
    QString told = "nothing";
    const Reply<Nothing> reply = [&](const Outcome<Nothing>& outcome) { told = outcome.failure().text; };
    thenSave<Shop>(reply, [&](const auto& now) { saved = !now; })(failure);
    EXPECT_EQ(saved, isSaved) << failure.code;
    EXPECT_EQ(told, isSaved ? "nothing" : failure.text);
  }
}

}  // namespace
}  // namespace velmora
