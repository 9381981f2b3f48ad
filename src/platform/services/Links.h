#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace gems {

// Opens a web page, a mail or a page of the app store outside of the app. Addresses come from configuration,
// so everything else is refused: then it answers false.
bool OpenLink(std::string_view address);

// Without a window there is nobody to open them for; they are only noted here.
const std::vector<std::string>& NotedLinks();

}  // namespace gems
