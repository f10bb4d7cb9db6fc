#include "localserver/chat/ChatBody.h"

#include <QtCore/QStringList>

namespace localserver {
namespace {

// The codes of the faces (emoticons). The index of a code is the number in the face's name, such as "face0".
const QStringList FACES{"/kl", "/lh", "/qq", "/ws", "/wk", "/hh", "/di", "/hj", "/hs", "/fn", "/cd",
                        "/xx", "/wa", "/kb", "/qi", "/jo", "/he", "/ks", "/ng", "/yw", "/hi", "/bs",
                        "/ad", "/ku", "/wx", "/jy", "/ll", "/bf", "/sj", "/hp", "/se", "/sm", "/yu"};

QString quoted(QString value) {
  value.replace('&', "&amp;").replace('<', "&lt;").replace('"', "&quot;");
  value.replace('\n', "&#xA;").replace('\r', "&#xD;").replace('\t', "&#x9;");
  return '"' + value + '"';
}

// Returns one XML element on a line of its own.
QString line(const QString& name, const QList<std::pair<QString, QString>>& attributes) {
  QString text = "  <" + name;
  for (const auto& [key, value] : attributes) text += ' ' + key + '=' + quoted(value);
  return text + "/>\n";
}

QString body(const QString& sender, const QString& content) {
  return "<msg n=" + quoted(sender) + ">\n" +
         line("font", {{"n", "宋体"}, {"s", "12"}, {"b", "0"}, {"i", "0"}, {"ul", "0"}, {"c", "#000000"}}) + content +
         line("text", {{"c", "\n"}}) + "</msg>";
}

}  // namespace

QString ChatBody::text(const QString& sender, const QString& text, const Page& from) {
  QString content;
  qsizetype start = 0;
  for (qsizetype at = text.indexOf('/'); at >= 0; at = text.indexOf('/', at)) {
    const qsizetype face = FACES.indexOf(text.mid(at, 3));
    if (face < 0) {
      ++at;
      continue;
    }
    content +=
        line("text", {{"c", text.mid(start, at - start)}}) + line("face", {{"n", "face" + QString::number(face)}});
    start = at += 3;
  }
  content += line("text", {{"c", text.mid(start)}});
  if (!from.url.isEmpty()) content += line("extend", {{"title", from.title}, {"url", from.url}});
  return body(sender, content);
}

QString ChatBody::order(const QString& sender, const QString& wish) {
  return body(sender, line("text", {{"c", wish}}) + "  <djjtype>1</djjtype>\n");
}

QString ChatBody::picture(const QString& sender, const QString& md5, int width, int height) {
  return body(sender, line("text", {{"c", ""}}) +
                          line("capimg", {{"s", md5}, {"w", QString::number(width)}, {"h", QString::number(height)}}));
}

QString ChatBody::voice(const QString& sender, const QString& md5, int milliseconds) {
  return body(sender, line("voice", {{"s", md5}, {"t", QString::number(milliseconds)}}));
}

}  // namespace localserver
