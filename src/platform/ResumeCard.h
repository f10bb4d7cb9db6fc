#pragma once

#include <QtCore/QJsonObject>
#include <optional>

namespace velmora {

// What the card of a job seeker who called says.
struct ResumeCard {
  QString id;  // the whole résumé as JSON
  QString title;
  QString message;

  // None for a résumé without a name.
  static std::optional<ResumeCard> of(const QJsonObject& resume);
};

}  // namespace velmora
