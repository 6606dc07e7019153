#pragma once
#include "DB/I18N.h"

// A failure that the player is told of, by the key of its text.
struct ClientError {
    const char* _localKey;

    std::string text() const { return Tr(_localKey); }
    static const ClientError PATCHFILE_SAVE_ERROR;
};
inline const ClientError ClientError::PATCHFILE_SAVE_ERROR{"패치파일_저장실패"};
