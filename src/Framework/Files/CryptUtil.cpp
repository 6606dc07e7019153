/*
 * Turns byte strings into digests, Base64 text, AES ciphertext and derived keys by way of OpenSSL.
 * Both AES directions run through one routine, which picks the cipher by the key's size and the
 * chaining mode by whether a vector is given. The text functions wrap it in mirrored order:
 * encrypt, then Base64 on the way out; Base64, then decrypt on the way back.
 */
#include "Framework/Files/CryptUtil.h"

#include "Framework/Settings/ClientSettings.h"

#include <memory>
#include <openssl/evp.h>

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

static const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string CryptUtil::GetMD5(std::string_view bytes)
{
    std::string digest(16, '\0');
    EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), nullptr, EVP_md5(), nullptr);
    return digest;
}

std::string CryptUtil::GetMD5Hash(std::string_view bytes)
{
    static constexpr char hex[] = "0123456789abcdef";
    std::string text;
    // The high half comes first, so 0x3F gives "3" and then "f". The byte has to be unsigned: a
    // negative one would index before the table.
    for (unsigned char byte : GetMD5(bytes))
        (text += hex[byte >> 4]) += hex[byte & 15];
    return text;
}

std::string CryptUtil::ToBase64(std::string_view bytes)
{
    // Three bytes become four characters, rounded up, and EVP_EncodeBlock adds a NUL. Four bytes
    // need (4 + 2) / 3 * 4 + 1 = 9 places, and the resize then drops the NUL to leave 8.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size())));
    return text;
}

std::string CryptUtil::FromBase64(std::string_view text)
{
    std::string bytes(text.size() / 4 * 3, '\0');
    const int length = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
    if (length < 0 || text.size() % 4)
        throw CryptError("Not a Base64 text");
    // EVP_DecodeBlock counts the padding as zero bytes. "QQ==" gives a length of 3; it ends with
    // both "=" and "==", so two are taken off and one byte stays.
    bytes.resize(length - int(text.ends_with("=")) - int(text.ends_with("==")));
    return bytes;
}

static const EVP_CIPHER* FindCipher(size_t keySize, bool hasVector)
{
    switch (keySize) {
    case 16: return hasVector ? EVP_aes_128_cbc() : EVP_aes_128_ecb();
    case 24: return hasVector ? EVP_aes_192_cbc() : EVP_aes_192_ecb();
    case 32: return hasVector ? EVP_aes_256_cbc() : EVP_aes_256_ecb();
    default: throw CryptError("A key has 16, 24 or 32 bytes");
    }
}

static std::string RunCipher(std::string_view bytes, std::string_view key, std::string_view vector, bool encrypt)
{
    if (!vector.empty() && vector.size() != 16)
        throw CryptError("An initialisation vector has 16 bytes");
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so 16 spare ones are enough: 20 bytes encrypt to 32, and 16 also
    // to 32.
    std::string out(bytes.size() + 16, '\0');
    int body = 0, end = 0;
    // The final step writes behind what the update wrote, hence the offset by body. When
    // decrypting, this is where a wrong key mostly shows, because the padding does not fit.
    if (!EVP_CipherInit_ex(cipher.get(), FindCipher(key.size(), !vector.empty()), nullptr, Bytes(key), Bytes(vector), encrypt)
        || !EVP_CipherUpdate(cipher.get(), Bytes(out), &body, Bytes(bytes), int(bytes.size()))
        || !EVP_CipherFinal_ex(cipher.get(), Bytes(out) + body, &end))
        throw CryptError("Padding is invalid and cannot be removed.");
    out.resize(body + end);
    return out;
}

std::string CryptUtil::EncryptAes(std::string_view bytes, std::string_view key, std::string_view vector)
{
    return RunCipher(bytes, key, vector, true);
}
std::string CryptUtil::DecryptAes(std::string_view bytes, std::string_view key, std::string_view vector)
{
    return RunCipher(bytes, key, vector, false);
}

std::string CryptUtil::DeriveKey(std::string_view password, std::string_view salt, int length)
{
    std::string key(length, '\0');
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), Bytes(salt), int(salt.size()), 1000, EVP_sha1(), length, Bytes(key));
    return key;
}

static const std::string zeros(16, '\0');
static void CheckKey256(std::string_view key)
{
    // Without this check a key of 16 or 24 bytes would pass and quietly select a weaker AES.
    if (key.size() != 32)
        throw CryptError("A key for AES-256 has 32 bytes");
}

std::string AESENC::AES::AESEncrypt256(std::string_view text, std::string_view key)
{
    CheckKey256(key);
    return CryptUtil::ToBase64(CryptUtil::EncryptAes(text, key, zeros));
}
std::string AESENC::AES::AESDecrypt256(std::string_view Input, std::string_view key)
{
    CheckKey256(key);
    return CryptUtil::DecryptAes(CryptUtil::FromBase64(Input), key, zeros);
}

std::string Encrypter::Encrypt(std::string_view text)
{
    const KeySettings& settings = KeySettings::Get();
    return CryptUtil::ToBase64(CryptUtil::EncryptAes(text, settings.encrypterKey, settings.encrypterVector));
}
std::string Encrypter::Decrypt(std::string_view str)
{
    const KeySettings& settings = KeySettings::Get();
    // Even an empty text encrypts to one whole block, so decrypting no bytes at all would fail
    // with CryptError.
    return str.empty() ? std::string()
                       : CryptUtil::DecryptAes(CryptUtil::FromBase64(str), settings.encrypterKey, settings.encrypterVector);
}
