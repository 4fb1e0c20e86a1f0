/*
 * Checks the file helpers against real temporary folders, and the byte codecs against round trips
 * and fixed values. The file tests write, move and delete, then look at what the folder holds,
 * also with a full disk and with competing writers. The gzip and cipher tests damage or shorten
 * good data and expect it to be refused: `Gzip::Decompress` throws, while `Cipher::Decrypt`
 * returns nothing.
 */
#include "engine/core/files/Files.h"
#include "engine/core/files/Cipher.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Gzip.h"
#include <filesystem>
#include <gmock/gmock.h>
#include <thread>

namespace Com::Velquor {
namespace {

using testing::ElementsAre;

TEST(FilesTest, WritesMovesAndDeletes) {
    const Files::TemporaryFolder folder;
    // The length has to be given, since a string made from the literal alone would end at the zero
    // byte.
    const std::string bytes("a\0b", 3);
    Files::Write(folder / "saves/key", bytes, Files::Access::OwnerOnly);
    EXPECT_EQ(std::filesystem::status(folder / "saves/key").permissions(), std::filesystem::perms(0600));
    Files::Write(folder / "other", bytes);
    Files::Move(folder / "other", folder / "saves/old/key");
    EXPECT_EQ(Files::Read(folder / "saves/old/key"), bytes);
    // Two files of three bytes each, `saves/key` and `saves/old/key`; the folders themselves add
    // nothing.
    EXPECT_EQ(Files::Size(folder.Path()), 6);
    EXPECT_THAT(Files::FoldersIn(folder / "saves"), ElementsAre("old"));
    EXPECT_EQ(Files::Read(folder / "saves"), std::nullopt);
    EXPECT_THROW(Files::Move(folder / "other", folder / "again"), FileError);
    EXPECT_TRUE(Files::Delete(folder / "saves"));
    EXPECT_FALSE(Files::Delete(folder / "saves"));
}

TEST(FilesTest, AFullDiskReachesTheCallerAndLeavesTheOldFile) {
    const Files::TemporaryFolder folder;
    Files::Write(folder / "state", "old");
    const Files::SimulatedFullDisk fullDisk;
    EXPECT_THAT([&] { Files::Write(folder / "state", "the new state"); },
                testing::ThrowsMessage<FileError>(testing::HasSubstr("No space")));
    EXPECT_EQ(Files::Read(folder / "state"), "old");
    // A failed write must not leave a partly written file beside the old one either.
    EXPECT_THAT(Files::FilesIn(folder.Path()), ElementsAre("state"));
}

TEST(FilesTest, WritersOfOneFileNeverMixTheirBytes) {
    const Files::TemporaryFolder folder;
    const auto write = [&](char letter) {
        for (int i = 0; i < 10; ++i) {
            // The length depends on the letter: 'a' is 97 and gives 48,500 bytes, 'b' gives
            // 49,000. So a file with the bytes of one writer and the length of another is noticed
            // as well.
            Files::Write(folder / "shared", std::string(letter * 500, letter));
            const std::string read = Files::Read(folder / "shared").value();
            EXPECT_TRUE(read == std::string(read.at(0) * 500, read[0]));
        }
    };
    // The threads are declared after `folder`, so they are joined before it is destroyed.
    const std::jthread a(write, 'a'), b(write, 'b'), c(write, 'c');
}

TEST(FilesTest, OutsideNamesCannotLeaveTheirFolder) {
    EXPECT_TRUE(Files::IsSafePath("bundles/1.2..3/lobby"));
    EXPECT_FALSE(Files::IsSafeName("a/b"));
    EXPECT_FALSE(Files::IsSafeName(std::string("a\0b", 3)));
    for (const char* path : {"", "..", "a/../b", "/a", "a//b", "a/", "./a", "..\\a"}) EXPECT_FALSE(Files::IsSafePath(path)) << path;
}

TEST(GzipTest, GivesBackWhatWasPacked) {
    for (const std::string& bytes : {std::string(), std::string(300'000, 'x'), Digest::RandomBytes(5000)}) {
        EXPECT_TRUE(Gzip::Decompress(Gzip::Compress(bytes)) == bytes);
    }
    // A gzip file may consist of several members in a row, whose contents are joined.
    EXPECT_EQ(Gzip::Decompress(Gzip::Compress("two ") + Gzip::Compress("members")), "two members");
    EXPECT_EQ(Gzip::Decompress(*Digest::FromHex("1f8b08000000000000034b4c4a0600c241243503000000")), "abc");
}

TEST(GzipTest, RefusesDamagedAndOversizedData) {
    std::string packed = Gzip::Compress(std::string(1000, 'x'));
    // Starts at size 0, so empty input has to throw too.
    for (std::size_t size = 0; size < packed.size(); ++size)
        EXPECT_THROW(Gzip::Decompress(packed.substr(0, size)), std::runtime_error) << size;
    EXPECT_NO_THROW(Gzip::Decompress(packed, 1000));
    // The limit is inclusive: 1000 bytes pass at 1000 and are refused at 999.
    EXPECT_THROW(Gzip::Decompress(packed, 999), std::runtime_error);
    // The last eight bytes of a gzip member are the checksum and then the length, four bytes each.
    // The sixth from the end belongs to the checksum, so the data still unpacks but no longer
    // matches it.
    packed[packed.size() - 6] ^= 1;
    EXPECT_THROW(Gzip::Decompress(packed), std::runtime_error);
}

TEST(DigestTest, MatchesThePublishedValues) {
    // The second argument carries on from the checksum of the preceding bytes, so this is the
    // checksum of "123456789".
    EXPECT_EQ(Digest::Crc32("6789", Digest::Crc32("12345")), 0xCBF43926);
    EXPECT_EQ(Digest::Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Digest::Sha256Hex("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(Digest::ToBase64("foob"), "Zm9vYg==");
    EXPECT_EQ(Digest::FromBase64("Zm9vYg=="), "foob");
    EXPECT_EQ(Digest::FromBase64("Zm9!"), std::nullopt);
    EXPECT_EQ(Digest::FromHex("0g"), std::nullopt);
    EXPECT_THAT(Digest::NewGuid(), testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
}

TEST(CipherTest, OnlyTheSameKeyOpensUntouchedBytes) {
    const std::string key = Cipher::NewKey(), plain = R"({"Coins":100})", sealed = Cipher::Encrypt(plain, key);
    EXPECT_EQ(Cipher::Decrypt(sealed, key), plain);
    EXPECT_EQ(Cipher::Decrypt(Cipher::Encrypt("", key), key), "");
    EXPECT_THAT(sealed, testing::Not(testing::HasSubstr("Coins")));
    // Sealing the same text with the same key again has to give other bytes, so equal contents
    // cannot be recognised.
    EXPECT_NE(Cipher::Encrypt(plain, key), sealed);
    EXPECT_FALSE(Cipher::IsEncrypted(plain));
    EXPECT_FALSE(Cipher::Decrypt(sealed, Cipher::NewKey()));
    // Flips one bit in each position and also tries each shorter length, from empty up to one byte
    // less than the whole.
    for (std::size_t i = 0; i < sealed.size(); ++i) {
        std::string changed = sealed;
        changed[i] ^= 1;
        EXPECT_FALSE(Cipher::Decrypt(changed, key)) << i;
        EXPECT_FALSE(Cipher::Decrypt(sealed.substr(0, i), key)) << i;
    }
}

}
}
