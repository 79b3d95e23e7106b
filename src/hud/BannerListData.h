#pragma once

/// The banners of the home screen.
class BannerListData {};
