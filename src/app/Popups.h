#pragma once

namespace gems {

// Tells the menu manager how to build the screens that all editions share.
void RegisterPopups();

}  // namespace gems
