/*
 * Checks how Address::Read splits a URL into scheme, host, port and path or refuses it, and how
 * Site joins host and port again.
 */
#include "engine/program/Address.h"

#include <gtest/gtest.h>

TEST(Address, IsTakenApart) {
    const std::string longest = "http://a/" + std::string(300'000, 'a');
    const std::pair<const char*, const char*> cases[] = {
        {"ws://127.0.0.1:9001/ws", "ws 127.0.0.1 9001 /ws"},
        {"wss://game.example", "wss game.example 443 /"},
        {"http://a/b?c=d", "http a 80 /b?c=d"},
        {"ws://[::1]:9001/ws", "ws ::1 9001 /ws"},
        {"game.example/ws", "none"},
        {"ws://a b/ws", "none"},
        {"https://a?c=d#e", "https a 443 /?c=d"},
        {"ws://host:123456", "none"},
        {longest.c_str(), "none"},
    };
    // A missing port becomes 443 for wss and https and 80 for http, a missing path becomes /, the
    // query stays in the path and the fragment is dropped. Port 123456 is refused, being above
    // 65535.
    for (auto [url, parts] : cases) {
        const auto address = engine::Address::Read(url);
        EXPECT_EQ(address ? address->scheme + " " + address->host + " " + address->port + " " + address->path : "none",
                  parts);
    }
    // Site puts back the brackets that host lacks and leaves out a default port.
    for (const std::string site : {"a", "a:81", "[::1]", "[::1]:81"})
        EXPECT_EQ(engine::Address::Read("http://" + site + "/b")->Site(), site);
    EXPECT_EQ(engine::Address::Read("wss://a:443")->Site(), "a");
}
