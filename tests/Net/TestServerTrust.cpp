#include "Engine/Data/Files.h"
#include "Engine/Web/WebRequest.h"
#include "tests/Net/TestServer.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// Of each server that had visitors the library keeps a few kilobytes of its TLS context.
extern "C" const char* __lsan_default_suppressions() { return "leak:libcrypto\nleak:libssl\nleak:libwebsockets\n"; }

namespace {
    // Before the first test the client learns to trust the certificate of the servers.
    class Trust : public testing::Environment {
        void SetUp() override
        {
            web::extraCertificates = std::filesystem::temp_directory_path() / ("testserver-" + std::to_string(getpid()) + ".pem");
            files::Replace(web::extraCertificates, TestServer::GetCertificate());
        }
        void TearDown() override { std::filesystem::remove(web::extraCertificates); }
    };
    const testing::Environment* const trust = testing::AddGlobalTestEnvironment(new Trust);
}
