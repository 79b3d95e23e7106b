#pragma once

/// The layer of each role. A mask has the bit `1u << layer`.
struct KestroLayerMask {
  static constexpr int32_t DEFAULT = 0;
  static constexpr int32_t UGUI = 1;        ///< the user interface and its effects
  static constexpr int32_t PREVIEW = 2;     ///< on the stages of previews
  static constexpr int32_t GROUND = 3;      ///< can be walked on
  static constexpr int32_t MOVE_FLOOR = 4;  ///< moves, and can be walked on
  static constexpr int32_t WALL = 5;
  static constexpr int32_t BACKGROUND = 6;  ///< scenery that the event camera sees
  static constexpr int32_t WORK = 7;        ///< helpers that the field's camera doesn't see
  static constexpr int32_t WATER = 8;
  static constexpr int32_t PLAYER = 9;          ///< other players
  static constexpr int32_t RECEIVE_LIGHT = 10;  ///< avatars and NPCs with lights of their own
  static constexpr int32_t ENEMY = 11;
  static constexpr int32_t TAP_COLLIDER = 12;  ///< where field objects are tapped
  /// For renderers: they get the light of the layer above.
  static constexpr uint32_t RENDERING_RECEIVE_LIGHT = 2;
};
