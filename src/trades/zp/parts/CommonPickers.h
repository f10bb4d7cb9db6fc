#pragma once

#include <functional>

#include "screens/UnsavedText.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Returns a salary as lists show it: per month, unless it is negotiable ("面议") or unknown.
QString monthlySalary(const QString& salstring);

// Small screens where the recruiter chooses or types one value. The callback is called once, or never if the recruiter
// leaves the screen. Pass the callback through bound(), because the form may be closed by then.
namespace ZPCommonPickers {

using OnOption = std::function<void(const ZPJobListItemVO&)>;

void showListView(const QString& title, const JobOptions& options, const OnOption& chosen);
void showSalaries(const JobOptions& levels, const OnOption& chosen);
// Opens a screen to type a long text, and passes the text to `confirmed` without trimming it. With a `name`, the text
// is also stored, and shown in place of `text` when the screen opens again. The change that publishes the text must
// then delete the stored one with UnsavedText::arrived().
void showInputView(const QString& title, const QString& text, const std::function<void(const QString&)>& confirmed,
                   const std::optional<UnsavedText>& name = {});

}  // namespace ZPCommonPickers

}  // namespace velmora
