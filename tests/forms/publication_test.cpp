/*
 * Checks the XML that a publication is turned into and the reading of categories from a
 * dictionary's XML.
 */
#include <gmock/gmock.h>

#include "forms/dictionary/DictionaryFormats.h"
#include "forms/publication/PublicationData.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

TEST(Publication, ElementsKeepTheirFirstPlaceAndAllButThePicturesAreEncoded) {
  PublicationData post;
  EXPECT_EQ(post.data(), "<Info/>");
  post.set("Title", "旧");
  post.setPic("/a b.jpg?x=1&y|/房.jpg");
  post.set("Paras", "a|1$b|<&%");
  // Setting Title again replaces its value but not its place. In Paras | becomes %7C and < becomes
  // %3C, while & is only escaped for XML.
  post.set("Title", "两 室");
  post.set("InfoID", "7");
  EXPECT_EQ(post.data(),
            "<Info><Title>%E4%B8%A4%20%E5%AE%A4</Title><Pic>/a b.jpg?x=1&amp;y|/房.jpg</Pic>"
            "<Paras>a%7C1$b%7C%3C&amp;%25</Paras><InfoID>7</InfoID></Info>");
}

TEST(Publication, ACategoryHasItsOwnKindsOnlyAndOneWithAGapIsLeftOut) {
  const auto categories = DictionaryFormats::categoriesOf(R"(<public>
    <category><cname>仓库</cname><cid>15</cid>
      <childCategory><ctype>rent</ctype><cname>出租</cname><cversion>3.66</cversion></childCategory>
      <childCategory><ctype>sell</ctype><cname>出售</cname></childCategory></category>
    <category><cname>合租</cname><cid>10</cid><cversion/></category>
    <category><cname>整租</cname><cid>8</cid><cversion>3.65</cversion></category></public>)");
  ASSERT_TRUE(categories);
  QStringList read;
  for (const auto& category : *categories) {
    read += category->id() + ':' + category->version;
    for (const auto& kind : category->childTypes) read += kind->id() + ':' + kind->version;
  }
  // Category 15 has no version of its own and must not borrow 3.66 from its child. The kind
  // without a version and category 10, whose version is empty, are left out.
  EXPECT_EQ(read, QStringList({"15:", "15_rent:3.66", "8:3.65"}));
}

}  // namespace
}  // namespace velmora
