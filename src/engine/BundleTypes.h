#pragma once
#include "engine/Bundle.h"
#include "engine/Names.h"

namespace engine {

/// Makes components usable in templates, under the names of their classes.
template <class... Types>
void RegisterInBundles() {
  (Bundle::Register<Types>(std::string(NameOf<Types>())), ...);
}

}  // namespace engine
