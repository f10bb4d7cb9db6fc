#include "forms/publish/PostPublishManger.h"

#include <pugixml.hpp>

#include "model/Settings.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

enum PublishState { REFUSED = 0, PUBLISHED = 1, IN_REVIEW = 3, ALSO_PUBLISHED = 11 };
constexpr int BY_CONTENT_CHECK = 10;  // errcode of a post that the content check refused

QString wordsForReason(const QString& illegalReason) {
  static const QHash<QString, QString> WORDS{{"1", "发布失败，有相似信息"},
                                             {"3", "发布失败，您的发帖数量已达上限"},
                                             {"4", "发布失败，信息疑似灌水"},
                                             {"5", "发布失败，您的账号已进入黑名单"},
                                             {"6", "发布失败，您的账号已被锁定"}};
  return WORDS.value(illegalReason, "发布失败，请稍后再试");
}

// Writes percent signs as the service expects them: "%" instead of "%25". Before two hex digits, "％" is used instead:
// the service would read "首付20%30万" as "首付200万".
QString unescaped(QString document) {
  static const QRegularExpression BEFORE_DIGITS("%25(?=[0-9A-Fa-f]{2})");
  return document.replace(BEFORE_DIGITS, QUrl::toPercentEncoding("％")).replace("%25", "%");
}

PublicationData withoutWhereabouts(PublicationData post) {
  for (const char* name : {"Phone", "UserIP", "appmac"}) post.set(name, QString());
  return post;
}

}  // namespace

void PostPublishManger::publish(const PublicationData& post, const Reply<PublicationResultData>& reply) {
  DLogger::log("publish " + withoutWhereabouts(post).data());
  const Settings& settings = Settings::instance();
  const Parameters form{Parameter::escaped("user", "velmora"), Parameter::escaped("pass", settings.publishPassword),
                        Parameter::escaped("data", unescaped(post.data()))};
  relay_.post(settings.publishServer + "/service/fabu/velmora", form, Cookie::NONE)
      .changing()
      .readText([reply](const Outcome<QString>& page) { reply(page ? resultOf(*page) : page.failure()); });
}

Outcome<PublicationResultData> PostPublishManger::resultOf(const QString& page) {
  pugi::xml_document document;
  if (!document.load_string(page.toUtf8())) return Failure{ResultCode::FAIL_SERVER_DATA};
  DLogger::log("xml : " + page);
  const auto text = [&](const char* path) {
    return QString(document.document_element().first_element_by_path(path).text().get()).trimmed();
  };
  // If all three elements are missing, the page is not from the service, and does not say whether the post was
  // published.
  if (text("state").isEmpty() && text("errcode").isEmpty() && text("errmsg").isEmpty())
    return Failure{ResultCode::FAIL_SERVER_DATA};
  switch (text("state").toInt()) {
    case PUBLISHED:
    case ALSO_PUBLISHED:
      return PublicationResultData{false, text("infoid"), text("url")};
    case IN_REVIEW:
      return PublicationResultData{true};
    case REFUSED:
      return Failure{ResultCode::FAIL_OTHER_SERVER, text("errcode").toInt() == BY_CONTENT_CHECK
                                                        ? wordsForReason(text("iqas/illegalreason"))
                                                        : text("errmsg")};
    default:
      return PublicationResultData{};
  }
}

}  // namespace velmora
