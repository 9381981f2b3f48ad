#pragma once

namespace gems {

// Of something that shows what has to be fetched first.
enum class UIStates { Loading, Ready, Retry, Inactive };

}  // namespace gems
