/*
 * Subscribes to the press of the Button on the same node; both fields are read only when the press
 * comes.
 */
#include "services/analytics/AnalyticButtonInfo.h"

#include "platform/controls/Button.h"
#include "services/analytics/AnalyticFactory.h"

namespace gems {

void AnalyticButtonInfo::OnCreate() {
  Get<Button>()->onClick.Add(*this, &AnalyticButtonInfo::RegisterToAnalytics);
}

void AnalyticButtonInfo::RegisterToAnalytics() {
  AnalyticFactory::Instance().RegisterButtonEvent(buttonPlace, buttonType);
}

}  // namespace gems
