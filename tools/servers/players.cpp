#include "tools/servers/players.h"

#include "app/game/levels/levelTable.h"
#include <ctime>

namespace {

constexpr const char* NAMES[] = {
    "Mia",     "小雨", "Jonas",  "Amara", "豆豆",   "Oskar",      "Lin",   "Paloma", "阿杰",   "Tove",
    "Ravi",    "晓彤", "Nico",   "Hazel", "橙子",   "Emeka",      "Sofia", "大山",   "Bram",   "Yuki",
    "Leila",   "糖糖", "Mateo",  "Ines",  "老猫",   "Finn",       "Priya", "星星",   "Otto",   "Zola",
    "Camille", "云朵", "Henrik", "Dalia", "小石头", "Juno",       "Tariq", "花花",   "Astrid", "Kofi",
    "Marit",   "天天", "Luca",   "Nadia", "阿福",   "Wren",       "Diego", "笑笑",   "Elin",   "Samir",
    "Rosa",    "可乐", "Theo",   "Anouk", "麦子",   "Maximilian", "Ife",   "月亮",   "Pia",    "Bo"};

// Names as people write them. Most have never chosen one.
constexpr const char* REAL_NAMES[] = {
    "",
    "Mia 🌸",
    "陳玥祎",
    "",
    "Nguyễn Thị Ánh",
    "김민준",
    "",
    "Łukasz Żółć",
    "محمد",
    "",
    "ゆうき",
    "Олексій Їжак",
    "",
    "Ömer Çağlar Şimşek",
    "👑李喆👑",
    "",
    "Ελένη",
    "   ",
    "",
    "Zoe\u0308 \u1112\u1161\u11ab", // letters in several characters, as some phones write them
    "\u200bZwei\nZeilen",
    "",
    "สมชาย",
    "ThisNameHasSixtyLettersAndNoBlankSoItIsTooLongForEveryWindow",
};

constexpr int COUNT = 260;

} // namespace

std::vector<clientToServerMsg::FriendInfo> madeUpPlayers() {
    constexpr int DAY = 86400, LEAST = 5; // levels that everybody has passed
    std::vector<clientToServerMsg::FriendInfo> players;
    for (int number = 1; number <= COUNT; ++number) {
        clientToServerMsg::FriendInfo& player = players.emplace_back();
        // How many players before this one have the same name.
        const int before = (number - 1) / static_cast<int>(std::size(NAMES));
        player.set_accountid(number);
        player.set_nickname(NAMES[(number - 1) % std::size(NAMES)]);
        if (number % 3 == 0)
            player.set_nickname(REAL_NAMES[number / 3 % std::size(REAL_NAMES)]);
        else if (before > 0)
            player.set_nickname(player.nickname() + " " + std::to_string(before + 1));
        player.set_headimage(1 + number * 5 % 9);
        // Most players have only begun, and a few are far ahead.
        const int rest = COUNT + 1 - number;
        player.set_maxpassedlevelid(LEAST + (NORMAL_LEVEL_ID_END - LEAST) * rest / COUNT * rest / COUNT);
        player.set_totalstar(player.maxpassedlevelid() * (20 + number * 7 % 11) / 10);
        player.set_totalcityprogress(player.totalstar() * 9 / 10);
        player.set_istwowayfriend(number % 5 != 0);
        player.set_lastlogintime(std::time(nullptr) - int64_t{number * number % 366} * DAY);
    }
    return players;
}

int levelScoreOf(const clientToServerMsg::FriendInfo& player, int levelId) {
    constexpr int64_t LEAST = 6000, SPREAD = 70000;
    return player.maxpassedlevelid() < levelId
               ? 0
               : static_cast<int>(LEAST + (player.accountid() * 7919 + int64_t{levelId} * 10473) % SPREAD);
}

int voyageScoreOf(const clientToServerMsg::FriendInfo& player) {
    // The hundred most advanced players have a score, though not in exactly that order. The better the
    // players, the larger the distance to the next one.
    constexpr int SAILORS = 100, LEAST = 60'000;
    const int number = static_cast<int>(player.accountid());
    const int behind = SAILORS - number / 10 * 10 - number * 7 % 10;
    return behind <= 0 ? 0 : LEAST + behind * behind * 180;
}
