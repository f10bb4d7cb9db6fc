/*
 * Shows a job's page in a web frame and adds a random number to its address, so that a cached copy
 * is not used.
 */
#include "zp/jobs/list/ZPJobInfoView.h"

#include <QtCore/QRandomGenerator>

#include "screens/web/PageFrame.h"
#include "services/calls/Parameter.h"

namespace velmora {
namespace {

constexpr qint64 JOB_PAGE_DEADLINE_MS = 60'000;
constexpr double JOB_PAGE_TAGS = 1000;

}  // namespace

ZPJobInfoView::ZPJobInfoView(const QString& joburl) : Screen("职位详情") {
  const auto uncached = [joburl] {
    // JOB_PAGE_TAGS is a double, so this is a fraction from 0 up to but not including 1000,
    // written with six decimals, such as "512.250000".
    const QString tag = QString::number(QRandomGenerator::global()->bounded(JOB_PAGE_TAGS), 'f');
    return withQuery(joburl, {{"velmoraT", tag}});
  };
  body->add<PageFrame>()->load(uncached, JOB_PAGE_DEADLINE_MS);
}

}  // namespace velmora
