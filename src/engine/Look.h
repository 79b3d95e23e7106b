#pragma once
#include "engine/Math.h"

namespace engine {

/// The colours and measures that all widgets share.
namespace look {
/// Canvas units in a pixel of a 1280 x 720 screen, in which the measures of layout files are given.
constexpr float px = 1.5f;

constexpr Color ground = Color::Bytes(0x0c1614ff), board = Color::Bytes(0x203a35ff),
                boardBelow = Color::Bytes(0x14251fff), raised = Color::Bytes(0x31524aff),
                raisedBelow = Color::Bytes(0x263f39ff), line = Color::Bytes(0x48675dff);
constexpr Color bone = Color::Bytes(0xf4efe0ff), mist = Color::Bytes(0xb4c8bfff), off = Color::Bytes(0x7f938bff);
constexpr Color lamp = Color::Bytes(0xffd36bff), lampAbove = Color::Bytes(0xffdc82ff),
                lampBelow = Color::Bytes(0xf0a132ff), onLamp = Color::Bytes(0x2a1a05ff),
                brass = Color::Bytes(0xc8a76bff);
constexpr Color ember = Color::Bytes(0xb0432cff), good = Color::Bytes(0x7fe3a0ff), bad = Color::Bytes(0xff9a86ff),
                link = Color::Bytes(0x8fd8ffff);

constexpr float note = 22 * px, text = 26 * px, strong = 28 * px, title = 34 * px, sum = 44 * px, result = 72 * px;
constexpr float touch = 88 * px;  ///< the least that a finger needs
}  // namespace look

}  // namespace engine
