/*
 * Gives NPCs a level stat table of their own, with CharLvStatDef as its row.
 */
#pragma once
#include "DB/CharLvStatDB.h"

class NpcLvStatDB : public Base1SequentialDB<NpcLvStatDB, CharLvStatDef> {};
