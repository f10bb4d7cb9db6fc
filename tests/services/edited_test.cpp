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

// The server may have the first version although it has not answered.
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
}

TEST(AnEditedRecord, IsNotSavedBlindly) {
  const std::pair<Failure, int> cases[] = {
      {{ResultCode::TIMEOUT}, ResultCode::FAIL_OTHER_SERVER_DATA},
      {{ResultCode::FAIL_RECONNECT}, ResultCode::FAIL_RECONNECT},
      {{ResultCode::FAIL_OFFLINE}, ResultCode::FAIL_OFFLINE},
      {{ResultCode::FAIL_OTHER_SERVER, "gone"}, ResultCode::FAIL_OTHER_SERVER},
  };
  for (const auto& [failure, told] : cases) {
    std::optional<Failure> end;
    const ChangeReply<Nothing> reply{[&](const Outcome<Nothing>& outcome) { end = outcome.failure(); }};
    thenSave<Shop>(reply, [](const Shop&) { ADD_FAILURE(); })(failure);
    ASSERT_TRUE(end);
    EXPECT_EQ(end->code, told);
    EXPECT_EQ(end->text, failure.text);
  }
}

}  // namespace
}  // namespace velmora
