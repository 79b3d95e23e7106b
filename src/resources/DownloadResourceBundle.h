#pragma once

/// Downloads what the resource server has.
class DownloadResourceBundle : public Component {};
