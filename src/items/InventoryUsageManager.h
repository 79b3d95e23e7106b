#pragma once

/// How many items lie in each container, and how many fit.
class InventoryUsageManager {};
