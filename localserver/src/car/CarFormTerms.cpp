#include "localserver/car/CarFields.h"
#include "localserver/car/CarTerms.h"
#include "localserver/posts/DocumentTerms.h"

namespace localserver {
namespace {

constexpr int MOST_PHOTOS = 16, LONGEST_TITLE = 100, SHORTEST_TEXT = 10, LONGEST_TEXT = 2000;
constexpr int VALUE_BEFORE_JANUARY = 515'680;
constexpr char POST[] = "a car's post", MEMBERS[] = "6";
const QString CATEGORY = QString::number(CarStock::CATEGORY);
// The parameters whose values follow from the chosen car in the catalogue.
const QStringList FACTS{"ObjectType", "madein", "chexibieming", "displacement", "gearbox", "kucheid"};
const PostDocument::Values CONSTANTS{{"xbsx", "0"}, {"xinxibianhao", "STHM26"}, {"escqrnv2", "0"}, {"type", "0"}};

QString wrongCar(const Asked& asked) {
  const PostDocument::Values values = PostDocument::valuesIn(asked.call.value("Paras"));
  const CarOnSale car = CarFields::carOf(values);
  if (!car.model) return "brand, series and model do not belong together";
  const QString &series = car.series->name, &model = car.model->name;
  // In the title, the model's name follows the series' name without a space, unless that would join two numbers.
  const bool areFigures = series.back().isDigit() && model.front().isDigit();
  const QString title = asked.call.value("Title"), name = car.brand->name + series + (areFigures ? " " : "") + model;
  const Post* const edited =
      asked.merchant ? Posts::find(*asked.merchant, asked.call.value("InfoID").toULongLong()) : nullptr;
  const bool isKept = edited && asked.world.get<CarStock>().carOf(*edited).title == title;
  if (!isKept && title != name && !title.startsWith(name + '-')) return "the title is that of another car";
  if (!car.model->colours.contains(car.colour)) return "the model does not come in that colour";
  if (values["erscpinpai"] != car.model->name) return "erscpinpai is another model";
  const PostDocument::Values told = CarFields::parametersOf(car);
  for (const QString& fact : FACTS)
    if (values[fact] != told[fact]) return QString("%1 is %2, and not %3").arg(fact, values[fact], told[fact]);
  for (const auto& [constant, value] : CONSTANTS.asKeyValueRange())
    if (values[constant] != value) return constant + " is " + values[constant];
  return {};
}

// Returns what is wrong with "buytime" and "shangpaiyuefen"; empty if nothing is. For a car registered in "201906",
// they are the year and a number for the month. For "1995前" (before 1995), they are "1994" and empty.
QString wrongDate(const Asked& asked) {
  const PostDocument::Values values = PostDocument::valuesIn(asked.call.value("Paras"));
  const QString year = values["shangpaishijian"].left(4), month = values["shangpaishijian"].mid(4);
  const bool isLongAgo = month == "前";
  if (values["buytime"] != (isLongAgo ? "1994" : year)) return "buytime is " + values["buytime"];
  const QString number = isLongAgo ? QString() : QString::number(month.toInt() + VALUE_BEFORE_JANUARY);
  return values["shangpaiyuefen"] == number ? "" : "shangpaiyuefen is " + values["shangpaiyuefen"];
}

// Returns what is wrong with the field that says whether the post is paid for; empty if nothing is. A post may be paid
// for only if it is new and the merchant has no free post left.
QString wrongPayment(const Asked& asked) {
  const QString paid = PostDocument::valuesIn(asked.call.value("Paras"))["shifoufufeifabu"];
  const bool isFree = asked.call.values.contains("InfoID") || !asked.merchant ||
                      asked.world.get<CarStock>().freePosts(*asked.merchant) > 0;
  return paid == "0" || (paid == "1" && !isFree) ? "" : "shifoufufeifabu is " + paid;
}

QString wrongFields(const Asked& asked) {
  PostDocument::Values values = PostDocument::valuesIn(asked.call.value("Paras"));
  // Clients send the colour as "cheshenyanse" or, if the chosen model has a list of its own colours, as "chexingyanse".
  if (values.contains("chexingyanse")) values["cheshenyanse"] = values.take("chexingyanse");
  QStringList more = FACTS + CONSTANTS.keys() + QStringList{"erscpinpai", "shifoufufeifabu", "buytime"};
  if (values.contains("shangpaiyuefen")) more += "shangpaiyuefen";
  const QString kind = asked.call.value("Source") == MEMBERS ? "_vip.xml" : "_normal.xml";
  for (const QString& file : templatesOf(CATEGORY))
    if (file.endsWith(kind)) return wrongForm(asked.world, CATEGORY, file, values, more);
  return "no such form";
}

// The allowed fields and values of the calls that the form for car posts makes.
struct CarFormTerms {
  explicit CarFormTerms(World& world) {
    Terms(world, "/misc/isbroker").by("GET").loggedIn();
    Terms(world, "/ershouche/getpostinfo").by("GET").loggedIn().has("infoid", hisCar());
    Terms(world, "/ershouche/transitpost").changes().by("POST").loggedIn().has("infoxml", postDocument(POST));
    // A client says twice whether a dealer publishes a new post as a member: "identify" in the request for the price,
    // and "Source" in the post. Both must say the same.
    const auto asMember = std::make_shared<std::map<quint64, bool>>();
    Terms(world, "ershouche.get_free_publish_count")
        .has("qrn_type", carMembership())
        .has("city_id", city())
        .has("identify", oneOf({0, 1}))
        .holds([asMember](const Asked& asked) {
          const bool isMembers = (*asMember)[asked.call.uid] = asked.call.value("identify") == "1";
          return isMembers && asked.merchant && !carMembershipOf(*asked.merchant) ? "he is no member" : "";
        });
    Terms(world, POST)
        .has("Pic", postPictures(MOST_PHOTOS))
        .has("appmac", hardwareAddress())
        .has("Content", text(LONGEST_TEXT, SHORTEST_TEXT))
        .has("DispCateID", is(CATEGORY))
        .has("DispLocalID", city())
        .has("IsBiz", oneOf({0, 1}))
        .has("PostSourceID", oneOf({20, 21}))
        .has("Phone", contactNumber())
        .has("Source", oneOf({0, 6}))
        .has("Title", text(LONGEST_TITLE))
        .has("UserID", himself())
        .has("Paras", anything())  // the rules below judge its values together
        .may("InfoID", hisCar())
        .holds(wrongCar)
        .holds(wrongDate)
        .holds(wrongPayment)
        .holds(wrongFields)
        .holds([asMember](const Asked& asked) {
          const auto priced = asMember->find(asked.call.uid);
          const bool isMembers = asked.call.value("Source") == MEMBERS;
          const bool isNew = !asked.call.values.contains("InfoID");
          return isNew && priced != asMember->end() && priced->second != isMembers ? "its price was asked for another"
                                                                                   : "";
        });
  }
};

const World::Member<CarFormTerms> carFormTerms;

}  // namespace
}  // namespace localserver
