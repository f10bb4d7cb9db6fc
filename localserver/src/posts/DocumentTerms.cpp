/*
 * Judges posts that arrive as XML, along with pictures, contact numbers, hardware addresses and
 * form values. The judges of postDocument() and postPictures() return an empty text to accept a
 * value, and otherwise the complaint. postDocument() unpacks the document into a Call of its own
 * and passes it on to the rules registered under that call's name. wrongForm() takes a form's
 * fields from a template file through fieldsIn(), tests their values with wrongValue(), and joins
 * all complaints into one text.
 */
#include "localserver/posts/DocumentTerms.h"

#include <QtCore/QDir>
#include <QtCore/QJsonArray>
#include <QtCore/QRegularExpression>
#include <QtCore/QXmlStreamReader>

#include "localserver/Files.h"
#include "localserver/posts/FormFields.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Folders of the pictures that the server itself has given to posts.
const QStringList OWN_PICTURES{"/cards/big/", "/cars/big/"};
const QString DEVICES = "?postsourceid=";

// Returns the entries of `described` whose parameterID the template file names, in the order of
// the file. A file that can't be opened gives no fields.
QJsonArray fieldsIn(const QString& file, const QJsonArray& described) {
  QFile source(file);
  if (!source.open(QIODevice::ReadOnly)) return {};
  QXmlStreamReader reader(&source);
  QJsonArray fields;
  while (!reader.atEnd()) {
    if (reader.readNext() != QXmlStreamReader::StartElement || reader.name() != u"pro") continue;
    const auto attributes = reader.attributes();
    const QString key = attributes.value("key").toString(), value = attributes.value("value").toString();
    // This entry follows the id of its field, so the field is already in the list and is taken out
    // again.
    if (key == "isGlobal" && value == "true" && !fields.isEmpty()) fields.removeLast();
    if (key != "id") continue;
    for (const QJsonValue& one : described)
      if (one["parameterID"].toInt() == value.toInt()) fields += one;
  }
  return fields;
}

// Returns an empty text if the value fits. An empty value is decided by the field's "null" alone,
// and never reaches the choices or the rules.
QString wrongValue(const QJsonValue& field, const QString& value) {
  if (value.isEmpty()) return field["null"].toInt() ? "" : "is empty";
  const QJsonArray choices = field["paraControlValuess"].toArray();
  // Choices may be numbers or texts in the JSON, so both are compared as text: 5 and "5" are the
  // same choice.
  const auto isChosen = [&](const QJsonValue& choice) { return choice["value"].toVariant().toString() == value; };
  if (!choices.isEmpty() && std::ranges::none_of(choices, isChosen)) return "is no choice";
  for (const QJsonValue& rule : field["unitParameterRegexs"].toArray()) {
    // The rule is written for a browser, with \uXXXX in place of Qt's \x{XXXX}.
    static const QRegularExpression character(R"(\\u([0-9a-fA-F]{4}))");
    const QString pattern = rule["regexText"].toString().replace(character, R"(\x{\1})");
    if (!QRegularExpression(pattern).match(value).hasMatch()) return "is not as described";
  }
  return {};
}

}  // namespace

Judge postDocument(const QString& name) {
  return [=](const Asked& asked, const QString& xml) {
    static const QRegularExpression escaped(QRegularExpression::anchoredPattern(R"([\w;/?:@&=+$,\-.!~*'()#%]*)"));
    Call post{.name = name, .uid = asked.call.uid};
    QXmlStreamReader reader(xml);
    if (!reader.readNextStartElement() || reader.name() != u"Info") return QString("no post");
    while (reader.readNextStartElement()) {
      // The name must be read first, because readElementText() moves the reader to the end of the
      // element. A nested element raises an error there, which ends the loop and is reported
      // below.
      const QString element = reader.name().toString(), text = reader.readElementText();
      // Checked before unescaping, since afterwards the difference is lost: "60%20m" passes, but
      // "60 m" is refused. Pic is exempt, and is stored as it came.
      if (element != "Pic" && !escaped.match(text).hasMatch()) return element + " is not escaped";
      post.values.insert(element, element == "Pic" ? text : PostDocument::unescaped(text));
    }
    if (reader.hasError()) return reader.errorString();
    // Runs only after the whole document has been read without an error, so a broken document is
    // never judged in part.
    asked.world.calls.judge(post);
    return QString();
  };
}

Judge postPictures(int most) {
  return [=](const Asked& asked, const QString& value) {
    const QStringList pictures = value.split('|', Qt::SkipEmptyParts);
    if (pictures.size() > most) return QString("%1 pictures").arg(pictures.size());
    for (const QString& picture : pictures) {
      // "/cars/big/a.jpg?postsourceid=20" gives the path "/cars/big/a.jpg" and the device "20".
      // Without the separator the device is empty, and the picture is refused.
      const QString path = picture.section(DEVICES, 0, 0), device = picture.section(DEVICES, 1);
      const bool isOwn = std::ranges::any_of(OWN_PICTURES, [&](const QString& own) { return path.startsWith(own); });
      // The tests run from left to right, so mayExplain() is asked only about a picture that is
      // neither the server's own nor in the pool. The device must fit in any case.
      const bool isKnown = isOwn || !asked.world.get<WebServices>().poolPicture(path).isEmpty() ||
                           asked.world.calls.untruths.mayExplain(asked.call);
      if (!isKnown || (device != "20" && device != "21")) return picture + " is no picture";
    }
    return QString();
  };
}

Judge contactNumber() {
  return like(R"(1\d{10}|0\d{2,3}-?\d{7,8})");
}

Judge hardwareAddress() {
  // The outer group is optional, so an empty value is allowed. The number of pairs isn't fixed.
  return like("([0-9A-Fa-f]{2}([:-][0-9A-Fa-f]{2})*)?");
}

QStringList templatesOf(const QString& category) {
  QStringList files;
  const QDir root(filesFolder() + "/template");
  for (const QString& version : root.entryList({"templet_*"}, QDir::Dirs)) {
    const QDir folder(root.filePath(version));
    for (const QString& file :
         folder.entryList({"publicTemplet_" + category + ".xml", "publicTemplet_" + category + "_*.xml"}))
      files += folder.filePath(file);
  }
  return files;
}

QString wrongForm(World& world, const QString& category, const QString& templateFile,
                  const PostDocument::Values& values, const QStringList& more) {
  // `names` collects every allowed name. It must be complete before the loop over `values` looks
  // for unknown ones.
  QStringList names = more, complaints;
  for (const QJsonValue& field : fieldsIn(templateFile, world.get<FormFields>().lists.value(category).toArray())) {
    const QString name = field["parameterName"].toString();
    names += name;
    const QString wrong = values.contains(name) ? wrongValue(field, values[name]) : "is missing";
    if (!wrong.isEmpty()) complaints += QString("%1 %2 (%3)").arg(name, wrong, values[name]);
  }
  for (const QString& name : values.keys())
    if (!names.contains(name)) complaints += name + " is no field of the form";
  for (const QString& name : more)
    if (!values.contains(name)) complaints += name + " is missing";
  return complaints.join(", ");
}

}  // namespace localserver
