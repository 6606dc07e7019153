#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

// Hashes and ciphers. Decrypting what was made with another key throws CryptError, or rarely gives other bytes.
struct CryptError : std::runtime_error {
    using runtime_error::runtime_error;
};

namespace CryptUtil {
    std::string GetMD5(std::string_view bytes);        // the 16 bytes of the digest
    std::string GetMD5Hash(std::string_view bytes);    // as 32 lower-case hex digits
    std::string ToBase64(std::string_view bytes);
    std::string FromBase64(std::string_view text);

    // AES with whole blocks of padding. The key has 16, 24 or 32 bytes; without a vector each block stands alone.
    std::string EncryptAes(std::string_view bytes, std::string_view key, std::string_view vector = {});
    std::string DecryptAes(std::string_view bytes, std::string_view key, std::string_view vector = {});
    // So many bytes of a key made from a password (PBKDF2 with HMAC-SHA1, 1,000 rounds).
    std::string DeriveKey(std::string_view password, std::string_view salt, int length);

    // Texts as Base64 of their encryption.
    inline std::string Encrypt(std::string_view text, std::string_view key) { return ToBase64(EncryptAes(text, key)); }
    inline std::string Decrypt(std::string_view toDecrypt, std::string_view key)
    {
        return DecryptAes(FromBase64(toDecrypt), key);
    }
}

namespace AESENC {
    // AES-256 with a vector of zeros; texts as Base64.
    namespace AES {
        std::string AESEncrypt256(std::string_view text, std::string_view key);
        std::string AESDecrypt256(std::string_view Input, std::string_view key);
    }
}

// Texts under the key and vector of "Settings/KeySettings".
namespace Encrypter {
    std::string Encrypt(std::string_view text);
    std::string Decrypt(std::string_view str);    // an empty one stays empty
}
