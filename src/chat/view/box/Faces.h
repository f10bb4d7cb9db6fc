#pragma once

#include "text/RichText.h"

namespace velmora {

// The emoticons as pictures in a line of text.
class Faces : public TextPictures {
 public:
  static const Faces& instance();

  std::vector<Code> codesIn(QStringView text) const override;
  QImage picture(const QString& code) const override;
};

}  // namespace velmora
