// Words and digits that appear over the board.
#include "art/board/burst.h"
#include "art/board/creatures.h"
#include "art/kit/lettering.h"
#include "art/kit/sheet.h"

#include <array>

namespace {
// Paints the words and digits as pictures, and makeArt is the table that says which ones. Each
// group of words goes through makeWords, which walks the list once per language and gives each
// language a sheet of its own. The digits take another path: makeDigits saves ten of them as one
// strip, in a large and a small size for each jewel colour and once more in a colour of its own.
// The looks at the top are shared, and a group that needs another size takes a changed copy.
struct Word {
    // The file name without ".png". It is joined to the base folder, so two words with the same
    // base need different names, even if they are on different sheets.
    const char* name;
    const char* english;
    const char* chinese;
    // Applies to both languages, so its size has to suit the longer of the two texts.
    Lettering look;
};

// Sets no colours and so takes those that Lettering has by default.
constexpr Lettering SUNNY = {.size = 92, .bow = 16};
constexpr Lettering FRESH = {
    .size = 92, .top = hex(0xEFFFA0), .bottom = hex(0x4CC425), .rim = hex(0x14694A), .bow = 16};
constexpr Lettering SWEET = {
    .size = 92, .top = hex(0xFFE3F2), .bottom = hex(0xFF4F9A), .rim = hex(0x8A1F6B), .bow = 16};
constexpr Lettering ROYAL = {
    .size = 92, .top = hex(0xFFF9C4), .bottom = hex(0xFF5A2E), .rim = hex(0x4A1FA8), .bow = 16};
constexpr Lettering CALM = {
    .size = 80, .top = hex(0xEAF7FF), .bottom = hex(0x46A8F0), .rim = hex(0x1F3F8A), .bow = 12};

// Works on a copy, so the shared look keeps its size. Since it is constexpr, its result can itself
// be a constant, as with CITY.
constexpr Lettering sized(Lettering look, double size) {
    look.size = size;
    return look;
}

// The Chinese words have the names of the English ones, and are in a folder of their own.
const struct {
    const char* folder;
    // Points to a member of Word, not to a text. This way one loop can read either the English or
    // the Chinese field.
    const char* Word::*words;
} LANGUAGES[] = {{"", &Word::english}, {"chinese/", &Word::chinese}};

void makeWords(const std::filesystem::path& folder, const std::string& base, const std::string& sheetName,
               const std::vector<Word>& words) {
    for (const auto& language : LANGUAGES) {
        // The language folder comes before the whole path, as in "chinese/ui/task/finished.png".
        Sheet sheet(folder, language.folder + base + sheetName);
        for (const Word& word : words) {
            const char* const text = word.*language.words;
            // Measured for each text, so the same word may have pictures of different sizes in the
            // two languages.
            const Point size = letteringSize(text, word.look);
            sheet.add(language.folder + base + word.name + ".png", size.x, size.y,
                      [&](Canvas& canvas) { paintLettering(canvas, text, word.look); });
        }
    }
}

// Digits of the same size side by side. Each has its own box, since the game cuts them apart.
void makeDigits(const std::filesystem::path& folder, const std::string& name, Color color, double width,
                double height) {
    savePicture(folder, name, width * 10, height, [&](Canvas& canvas) {
        for (int digit = 0; digit < 10; ++digit) {
            // Stretched before it is moved, or the distance from the middle would grow too. With a
            // width of 22, the middles run from -99 for 0 to 99 for 9, in a strip of 220.
            const Shape shape = canvas.letters(std::to_string(digit), height * 0.98)
                                    .sized(1.2, 1)
                                    .at((digit - 4.5) * width, 0);
            // The digits may be shown above jewels of the same colour, so they get a dark edge.
            canvas.line(shape, darker(color, 1), height * 0.28);
            // One gradient serves both the thin line and the filling, so they merge into one
            // shape. At a height of 25 it runs from -9 to 9.
            const Paint paint =
                Paint::down(-height * 0.36, lighter(color, 0.85), height * 0.36, lighter(color, 0.25));
            canvas.line(shape, paint, height * 0.09); // makes them bolder than in the font
            canvas.fill(shape, paint);
        }
    });
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeWords(folder, "gameEffect/wenzi/", "wenzi",
              {{"praise1", "Good!", "不错！", FRESH},
               {"praise2", "Great!", "太棒了！", SUNNY},
               {"praise3", "Fantastic!", "精彩绝伦！", sized(SWEET, 88)},
               {"praise4", "Unbelievable!", "不可思议！", sized(ROYAL, 82)},
               {"victory", "Victory!", "胜利！", SUNNY},
               {"fail", "Out of moves", "步数用完了", CALM},
               {"soClose", "So close!", "差一点！", CALM},
               {"bonus", "Bonus time!", "奖励时间！", ROYAL},
               {"rewardLevel", "Reward level!", "奖励关卡！", sized(FRESH, 82)},
               {"goal", "Your goal", "本关目标", sized(CALM, 70)}});
    // Shares its folder with the words above, but has its own sheet.
    makeWords(folder, "gameEffect/wenzi/", "wenzi2", {{"shuffle", "Shuffle!", "洗牌！", SWEET}});

    makeWords(folder, "skeletons/festival/", "festival",
              {{"welcome", "Welcome!", "欢迎光临！", FRESH},
               {"finished", "City complete!", "城市建成！", sized(SUNNY, 84)}});

    constexpr Lettering SMALL = {
        .size = 40, .top = hex(0xFFF6C0), .bottom = hex(0xFFAE2E), .rim = hex(0x8A3A1F)};
    // The percentage is part of the picture, so every step needs its own row.
    makeWords(folder, "gameEffect/win/", "win",
              {{"newPlayerWord1", "A splendid start!", "漂亮的开局！", SMALL},
               {"newPlayerWord2", "You've got the knack!", "你很有天赋！", SMALL},
               {"newPlayerWord3", "Nothing can stop you!", "势不可挡！", SMALL},
               {"win_wenZi_ExceedsFriends_first", "First among your friends!", "好友中的第一名！", SMALL},
               {"win_wenZi_lastStep", "On the very last move!", "最后一步逆转！", SMALL},
               {"win_wenZi_default", "You never gave up!", "坚持就是胜利！", SMALL},
               {"win_wenZi_ExceedsFriends_50", "Ahead of 50% of your friends!", "超过了50%的好友！", SMALL},
               {"win_wenZi_ExceedsFriends_60", "Ahead of 60% of your friends!", "超过了60%的好友！", SMALL},
               {"win_wenZi_ExceedsFriends_70", "Ahead of 70% of your friends!", "超过了70%的好友！", SMALL},
               {"win_wenZi_ExceedsFriends_80", "Ahead of 80% of your friends!", "超过了80%的好友！", SMALL},
               {"win_wenZi_ExceedsFriends_90", "Ahead of 90% of your friends!", "超过了90%的好友！", SMALL}});
    // Follows SUNNY in everything but size.
    constexpr Lettering CITY = sized(SUNNY, 72);
    makeWords(folder, "ui/mainUi/mainUi_cityName_res/", "mainUi_cityName_res",
              {{"mainUi_cityName_1", "New York", "纽约", CITY},
               {"mainUi_cityName_2", "Tokyo", "东京", CITY},
               {"mainUi_cityName_3", "New Delhi", "新德里", CITY},
               {"mainUi_cityName_4", "Beijing", "北京", CITY},
               {"mainUi_cityName_5", "Moscow", "莫斯科", CITY},
               {"mainUi_cityName_6", "Las Vegas", "拉斯维加斯", CITY},
               {"mainUi_cityName_7", "Hong Kong", "香港", CITY},
               {"mainUi_cityName_8", "Amsterdam", "阿姆斯特丹", CITY},
               {"mainUi_cityName_9", "Nairobi", "内罗毕", CITY},
               {"mainUi_cityName_10", "Rio", "里约", CITY},
               {"mainUi_cityName_11", "Chengdu", "成都", CITY},
               {"mainUi_cityName_12", "Paris", "巴黎", CITY}});

    constexpr Lettering DONE = {.size = 26, .top = WHITE, .bottom = hex(0xC8F59A), .rim = hex(0x1F6B1A)};
    constexpr Lettering OPEN = {.size = 26, .top = WHITE, .bottom = hex(0xD5DEE8), .rim = hex(0x4A5A70)};
    makeWords(folder, "ui/task/", "task",
              {{"finished", "Done", "已完成", DONE}, {"unfinished", "Open", "未完成", OPEN}});
    for (const JewelNames& names : JEWELS) {
        makeDigits(folder, "font/score_large_" + names.word + ".png", names.color, 22, 25);
        makeDigits(folder, "font/score_small_" + names.word + ".png", names.color, 17, 21);
    }
    // The cells have the same sizes as in the strips for the jewels.
    makeDigits(folder, "font/score_large_none.png", hex(0xFFB52E), 22, 25);
    makeDigits(folder, "font/score_small_none.png", hex(0xFFB52E), 17, 21);
}
