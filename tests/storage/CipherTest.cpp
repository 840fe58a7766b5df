/*
 * Checks the byte-level helpers of the storage: encryption, Base64, compression and the binary
 * stream. Known results pin the formats, so that data written earlier stays readable, and damaged
 * input must give an empty result instead of a partial one. ByteStream differs: it reads zeros
 * past its end.
 */
#include "engine/storage/Cipher.h"

#include <gtest/gtest.h>

#include "engine/storage/ByteStream.h"
#include "engine/storage/ZlibHelper.h"

namespace {

using namespace std::string_literals;

TEST(CipherTest, DesMatchesTheExampleOfItsStandard) {  // FIPS 81, table C1, and a whole block of padding
  const std::string key = "\x01\x23\x45\x67\x89\xAB\xCD\xEF";
  const std::string vector = "\x12\x34\x56\x78\x90\xAB\xCD\xEF";
  const std::string secret = Cipher::EncryptDesCbc("Now is the time for all ", key, vector).value();
  EXPECT_EQ(Cipher::ToHex(secret.substr(0, 24)), "E5FB713414E5E6CD5415D706C33F3492A5FDF0999DD8ACC8");
  EXPECT_EQ(secret.size(), 32u);
  EXPECT_EQ(Cipher::DecryptDesCbc(secret, key, vector), "Now is the time for all ");

  // Nothing at all, a text without its padding block, and a length that is no multiple of 8. At 24
  // the last byte decrypts to a space, value 32, which cannot be a padding length.
  for (const size_t length : {0, 24, 31}) EXPECT_FALSE(Cipher::DecryptDesCbc(secret.substr(0, length), key, vector));
  EXPECT_FALSE(Cipher::EncryptDesCbc("text", "short", vector));
}

TEST(CipherTest, Base64IsStrict) {
  EXPECT_EQ(Cipher::ToBase64("\0\xFF\xFE!"s), "AP/+IQ==");
  EXPECT_EQ(Cipher::FromBase64("AP/+IQ=="), "\0\xFF\xFE!"s);
  for (const char* text : {"AP/+IQ", "AP/*IQ==", "A"}) EXPECT_FALSE(Cipher::FromBase64(text)) << text;
}

TEST(ZlibTest, InflatesWholeStreamsOnly) {
  const std::string text(100'000, 'x');
  std::string stream = ZlibHelper::CompressBytes(text);
  EXPECT_LT(stream.size(), 200u);
  EXPECT_EQ(ZlibHelper::DeCompressBytes(stream), text);
  EXPECT_EQ(ZlibHelper::DecompressString(ZlibHelper::CompressString("狙击", 0)), "狙击");

  EXPECT_FALSE(ZlibHelper::DeCompressBytes(""));
  // A zlib stream ends with a checksum, so a missing or altered last byte is noticed although the
  // text itself would inflate.
  EXPECT_FALSE(ZlibHelper::DeCompressBytes(stream.substr(0, stream.size() - 1)));
  stream.back() ^= 1;
  EXPECT_FALSE(ZlibHelper::DeCompressBytes(stream));
}

TEST(ByteStreamTest, IsLittleEndianAndReadsZerosPastItsEnd) {
  ByteStream stream("\xFE\xFF\x02");
  EXPECT_EQ(stream.Read<int16_t>(), -2);
  EXPECT_FALSE(stream.ReadBool());
  // The length says 3 but only two bytes follow: "a" stays, the invalid byte becomes the
  // replacement character and the missing one a zero.
  EXPECT_EQ(ByteStream("\x03\0a\xFF"s).ReadUTF8String(), "a\uFFFD\0"s);
  EXPECT_EQ(ByteStream("\x01\x02").Read<int64_t>(), 0x0201);
}

TEST(ByteStreamTest, ATextThatIsTooLongWritesNothing) {
  ByteStream stream;
  stream.WriteUTF8String(std::string(65'535, 'x'));
  EXPECT_THROW(stream.WriteUTF8String(std::string(65'536, 'x')), std::length_error);
  // 65,535 characters and their two bytes of length; the refused text has not even left its length
  // behind.
  EXPECT_EQ(stream.Bytes().size(), 65'537u);
}

}  // namespace
