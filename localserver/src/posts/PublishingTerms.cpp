#include <QtNetwork/QHostAddress>

#include "localserver/places/Places.h"
#include "localserver/posts/DocumentTerms.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

constexpr int MOST_PHOTOS = 16, LONGEST_TITLE = 100, LONGEST_TEXT = 2000;
constexpr char POST[] = "a house's post", MEMBERS[] = "6", SALE[] = "12";

// Returns what is wrong with a request to publish a post; empty if nothing is. Reads the raw request, because the
// call's values are already unescaped: there, a "<" in a text would look like markup.
QString wrongDocument(const Asked& asked) {
  velmora::proto::user::CUserHttpRequestReq request;
  request.ParseFromArray(asked.call.body.constData(), int(asked.call.body.size()));
  QStringList names;
  for (const std::string& parameter : request.postparam())
    names += QString::fromStdString(parameter).section('=', 0, 0);
  if (names != QStringList{"user", "pass", "data"}) return "the form is " + names.join(", ");
  if (request.has_cookie()) return "the cookie is none of its business";
  return postDocument(POST)(asked, QString::fromStdString(request.postparam(2)).section('=', 1));
}

// Returns the category's forms in the client's version. PostSourceID consists of two digits for the kind of device, and
// the version.
QStringList formsOf(const Asked& asked) {
  QStringList forms = templatesOf(asked.call.value("DispCateID"));
  forms.removeIf([version = asked.call.value("PostSourceID").mid(2).toInt()](const QString& file) {
    return file.section('/', -2, -2).section('_', 1).remove('.').toInt() != version;
  });
  return forms;
}

// Returns what is wrong with the post's fields; empty if nothing is. A category can have several forms, such as one for
// rent and one for sale. The post does not say which was used, so its fields must fit one of them.
QString wrongFields(const Asked& asked) {
  const QString category = asked.call.value("DispCateID");
  const PostDocument::Values values = PostDocument::valuesIn(asked.call.value("Paras"));
  const bool isHome = QStringList{"8", "10", SALE}.contains(category);
  QStringList more, complaints;
  if (isHome) more += "jushishuru";
  if (category == SALE) more += "type";
  for (const QString& form : formsOf(asked)) {
    const QString wrong = wrongForm(asked.world, category, form, values, more);
    if (!wrong.isEmpty()) {
      complaints += wrong;
      continue;
    }
    if (isHome && values["jushishuru"] != values["huxingshi"]) return "jushishuru is " + values["jushishuru"];
    return category == SALE && values["type"] != "0" ? "type is " + values["type"] : "";
  }
  return complaints.isEmpty() ? "no form of that version" : complaints.join("; or ");
}

// Returns what is wrong with the post's place; empty if nothing is. The address in "dizhi" must end with the name of
// the place. If the place is a city, the address must be empty.
QString wrongPlace(const Asked& asked) {
  const Locality* const place = asked.world.get<Places>().locality(asked.call.value("DispLocalID").toInt());
  const QString written = PostDocument::valuesIn(asked.call.value("Paras"))["dizhi"].trimmed();
  const bool isRight = !place || (place->parent ? written.endsWith(place->name) : written.isEmpty());
  return isRight ? "" : place->name + " is not " + written;
}

QString wrongMembership(const Asked& asked) {
  if (!asked.merchant) return {};
  const quint32 category = asked.call.value("DispCateID").toUInt();
  const bool isMember = std::ranges::any_of(asked.merchant->membership.vip_infos(), [&](const auto& one) {
    return std::ranges::any_of(one.cate_infos(), [&](const auto& covered) { return covered.cate_id() == category; });
  });
  return asked.call.value("Source") == MEMBERS && !isMember ? "no membership covers the post" : "";
}

// The allowed fields and values of posts from the house form, and of the call that carries them to the publish service.
struct PublishingTerms {
  explicit PublishingTerms(World& world) {
    Terms(world, "/service/fabu/velmora")
        .changes()
        .by("POST")
        .has("user", is("velmora"))
        .has("pass", anything())  // any text, because the publish service does not check this password
        .has("data", anything())  // judged by wrongDocument()
        .holds(wrongDocument);
    Terms(world, POST)
        .has("appmac", hardwareAddress())
        .has("Content", text(LONGEST_TEXT))
        .has("DispCateID", oneOf({8, 10, 12, 13, 14, 15}))
        .has("DispLocalID", either(city(), either(district(), businessArea())))
        .has("IsBiz", is("1"))
        .has("PostSourceID", like(R"(2[01]\d{6})"))
        .has("Phone", contactNumber())
        .has("Pic", postPictures(MOST_PHOTOS))
        .has("Source", oneOf({0, 6}))
        .has("Title", text(LONGEST_TITLE))
        .has("UserID", himself())
        .has("UserIP",
             [](auto&, const QString& value) {
               return value.isEmpty() || !QHostAddress(value).isNull() ? QString() : QString("no address");
             })
        .has("Paras", anything())  // judged by wrongFields()
        .holds(wrongFields)
        .holds(wrongPlace)
        .holds(wrongMembership);
    Terms(world, "/house/getcontactandphone").by("GET").loggedIn();
  }
};

const World::Member<PublishingTerms> publishingTerms;

}  // namespace
}  // namespace localserver
