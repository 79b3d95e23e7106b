#pragma once

/// A calendar time, usually the server's. Years up to 9999 fit.
using DateTime = std::chrono::local_seconds;

constexpr std::chrono::hours serverTimeZone{9};  ///< the server's clocks show UTC+9
