#include "platform/ResumeCard.h"

#include "model/ZPResumeVo.h"
#include "utils/Figure.h"

namespace velmora {

std::optional<ResumeCard> ResumeCard::of(const QJsonObject& resume) {
  const auto text = [&](const char* name) { return resume[name].toVariant().toString(); };
  if (!resume.contains("name")) return {};
  const QString message = factLine({text("sex") == "1" ? "男" : "女", inYears(text("age").toInt()), text("business"),
                                    withExperience(text("experience"))},
                                   "/");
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
