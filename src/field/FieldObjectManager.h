#pragma once

/// The objects that the master data places on the field.
class FieldObjectManager {};
