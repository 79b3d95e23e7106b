#pragma once

/// A light that flares up over a line of text; `uncover` is called at its height. The rarer, the more of it there is.
Task RarityFlash(Ref<SceneObject> line, int32_t rarity, Function<void()> uncover = {});
