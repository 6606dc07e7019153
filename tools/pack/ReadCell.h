#pragma once
#include "Engine/Base/Registry.h"

// Reads one cell of a table's source into the member that its column names. Texts stand there as they are, with \n for a
// line break; flags as "IsBoss|IsRange"; lists as JSON, whose outer brackets may be missing: 1,2,3. An empty cell keeps
// what the member has. Throws when the cell does not fit.
void ReadCell(const TypeInfo& type, std::string_view cell, void* place);

// Throws when the text is no JSON.
void CheckJson(std::string_view text);
