#pragma once

// What came of the back key.
enum class EscapeKey { Pass, Taken, AskToQuit };
