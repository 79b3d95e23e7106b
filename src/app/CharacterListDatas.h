#pragma once

/// The characters of the account.
class CharacterListDatas {};
