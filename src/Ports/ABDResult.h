#pragma once
#include "Engine/Base/Registry.h"

#include <functional>

// How a download of bundles ended.
ENUM(ABDResultType, int, None, Success, UseCancel, ErrorOccur)    // UseCancel: the player did not want it
ENUM(ABDErrorType, int, None, NetworkError, MasterFileWrong, BundleFileWrong, DiskFull, Unknown)

struct ABDResultInfo {
    ABDResultType type = ABDResultType::None;
    ABDErrorType error = ABDErrorType::None;
    std::string errorDesc, errorFileName;    // may be empty

    static ABDResultInfo Failure(ABDErrorType error, std::string desc, std::string fileName = {})
    {
        return {ABDResultType::ErrorOccur, error, std::move(desc), std::move(fileName)};
    }
    // What a full disk has to do with is told apart from everything else.
    static ABDResultInfo Failure(ABDErrorType error, const std::exception& failure, std::string fileName = {});
};
using OnABDResult = std::function<void(const ABDResultInfo&)>;
