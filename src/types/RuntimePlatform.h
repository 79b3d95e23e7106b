#pragma once

/// What the client runs on. Only the Linux build exists; servers and tables know the others too.
enum class RuntimePlatform : uint8_t { Linux, Windows, WindowsStore, MacOS, Android, IPhone };
inline RuntimePlatform runtimePlatform = RuntimePlatform::Linux;
