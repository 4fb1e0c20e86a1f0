/*
 * Checks the URL helpers on plain strings: escaping and its reverse, hiding credentials, and
 * splitting an address into its parts.
 */
#include "engine/net/Url.h"
#include <gtest/gtest.h>

namespace Com::Velquor {

TEST(Url, EveryByteSurvivesEscapingAndNoneCanSplitAPath) {
    EXPECT_EQ(Url::Escape("a b/c+d&é~*()-._"), "a%20b%2fc%2bd%26%c3%a9~*()-._");
    std::string bytes;
    for (int byte = 0; byte < 256; ++byte) bytes += char(byte);
    EXPECT_EQ(Url::Unescape(Url::Escape(bytes)), bytes);
    // A plus is not a space here, and hex digits may be upper case. Sequences that are not two hex
    // digits, even a cut one at the end, stay as they are.
    EXPECT_EQ(Url::Unescape("a+b%2Fc%zz%-1%4"), "a b/c%zz%-1%4");
}

TEST(Url, MasksCredentialsOnly) {
    // Keys match in any case, and a value runs to the next ampersand, so "a=b" is hidden whole. An
    // @ after the first slash of the path is no login.
    const std::pair<const char*, const char*> cases[] = {
        {"https://h/p?playerId=7&secret=123&gv=9", "https://h/p?playerId=7&secret=***&gv=9"},
        {"https://h/p?Access_Token=a=b&empty", "https://h/p?Access_Token=***&empty"},
        {"wss://me:pw@h:1/a@b", "wss://***@h:1/a@b"},
        {"https://h/a@b", "https://h/a@b"}};
    for (const auto& [url, masked] : cases) EXPECT_EQ(Url::Mask(url), masked);
}

TEST(Url, Splits) {
    // Scheme and host become lower case, a missing port follows from the scheme, and the fragment
    // is dropped. Text that is no address gives four empty parts, which leaves the three joining
    // spaces.
    const std::pair<const char*, const char*> cases[] = {{"WSS://Chat.Example", "wss chat.example 443 /"},
                                                         {"ws://a.test:81?x=/y#z", "ws a.test 81 /?x=/y"},
                                                         {"http://u:p@[::1]/a", "http ::1 80 /a"},
                                                         {"no address", "   "}};
    for (const auto& [url, expected] : cases) {
        const Url::Parts parts = Url::Split(url);
        EXPECT_EQ(parts.scheme + " " + parts.host + " " + parts.port + " " + parts.target, expected);
    }
}

}
