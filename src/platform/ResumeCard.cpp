#include "platform/ResumeCard.h"

namespace velmora {

std::optional<ResumeCard> ResumeCard::of(const QJsonObject& resume) {
  const auto text = [&](const char* name) { return resume[name].toVariant().toString(); };
  if (!resume.contains("name")) return {};
  const QString age = text("age").isEmpty() ? QString() : text("age") + "岁/";
  QString message = QString(text("sex") == "1" ? "男/" : "女/") + age + text("business") + "/" + text("experience");
  if (!message.contains("经验")) message += "经验";
  return ResumeCard{QJsonDocument(resume).toJson(QJsonDocument::Compact), text("name"), message};
}

void CallerNews::hangUp(const QString& number) {
  PhoneListenerEvent event(PhoneListenerEvent::PHONE_HUNG_UP_EVENT);
  event.number = number;
  dispatchEvent(event);
}

void CallerNews::showResumeInfoView(const QJsonObject& resume) {
  PhoneListenerEvent event(PhoneListenerEvent::SHOW_RESUME_INFO_VIEW);
  event.resume = resume;
  dispatchEvent(event);
}

}  // namespace velmora
