#pragma once

#include <any>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Records.h"
#include "shell/config/TarvoApp.h"

namespace gems {

// A game as the shell knows it: the editions that play it, and the record by which it is tuned.
//
//   GameKind::Of<LimboModel>("limbo_model", {TarvoApp::Limbo})
struct GameKind {
  std::string modelKey;
  std::vector<TarvoApp> editions;
  std::any (*readModel)(std::string_view json);

  template <typename Model>
  static GameKind Of(std::string modelKey, std::vector<TarvoApp> editions) {
    return {std::move(modelKey), std::move(editions),
            [](std::string_view json) -> std::any { return FromJson<Model>(json); }};
  }
};

// "limbo"
std::string EditionName(TarvoApp edition);

}  // namespace gems
