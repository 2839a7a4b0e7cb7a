#include "game/progress/RankData.h"

namespace Game {

const std::string_view RankData::GamePlayersName[] = {
    "Emma",     "Olivia",  "Ava",       "Mia",      "Sophia",    "Isabella", "Amelia",    "Harper",
    "Evelyn",   "Abigail", "Emily",     "Ella",     "Scarlett",  "Grace",    "Chloe",     "Victoria",
    "Riley",    "Aria",    "Lily",      "Aurora",   "Zoey",      "Nora",     "Camila",    "Hannah",
    "Lillian",  "Addison", "Eleanor",   "Stella",   "Bella",     "Lucy",     "Paisley",   "Skylar",
    "Savannah", "Anna",    "Caroline",  "Genesis",  "Kennedy",   "Sadie",    "Gabriella", "Naomi",
    "Alice",    "Ruby",    "Eva",       "Serenity", "Autumn",    "Hailey",   "Gianna",    "Valentina",
    "Eliana",   "Quinn",   "Ivy",       "Piper",    "Lydia",     "Alexa",    "Josephine", "Julia",
    "Delilah",  "Arianna", "Vivian",    "Kaylee",   "Sophie",    "Brielle",  "Madeline",  "Peyton",
    "Rylee",    "Clara",   "Hadley",    "Melanie",  "Mackenzie", "Reagan",   "Adalynn",   "Liliana",
    "Aubree",   "Jade",    "Katherine", "Isla",     "Rose",      "Maria",    "Athena",    "Lucia",
    "Ximena",   "Freya",   "Greta",     "Yuki",     "Mei",       "Priya",    "Amara",     "Zara",
    "Leila",    "Noor",    "Ingrid",    "Elif",     "Carmen",    "Bianca",   "Noemi",     "Tessa",
    "Wren ",    "Olivia",  "Emma"};

const int RankData::GameCountryScores[] = {
    363, 359, 346, 336, 328, 322, 316, 311, 308, 307, 305, 301, 297, 293, 289, 285, 281, 277, 274, 270,
    266, 262, 259, 255, 251, 248, 244, 240, 237, 233, 230, 227, 223, 220, 216, 213, 210, 207, 203, 200,
    197, 194, 191, 188, 184, 181, 178, 175, 172, 170, 167, 164, 161, 158, 155, 153, 150, 147, 144, 142,
    139, 137, 134, 132, 129, 127, 124, 122, 119, 117, 115, 112, 110, 108, 105, 103, 101, 99,  97,  95,
    93,  91,  88,  86,  85,  83,  81,  79,  77,  75,  73,  71,  70,  68,  66,  64,  63,  61,  60,  58,
    56,  55,  53,  52,  50,  49,  48,  46,  45,  43,  42,  41,  39,  38,  37,  36,  35,  33,  32,  31,
    30,  29,  28,  27,  26,  25,  24,  23,  22,  21,  20,  20,  19,  18,  17,  17,  16,  15,  14,  14,
    13,  12,  12,  11,  11,  10,  10,  9,   9,   8,   8,   7,   7,   6,   6,   6,   5,   5,   5,   4,
    4,   4,   4,   3,   3,   3,   3,   3,   3,   3,   2,   2,   2,   2,   2,   2,   2,   2,   2,   2,
    1,   1,   1,   1,   1,   1,   1,   1,   1,   1,   1,   1,   1};

const RankData::Country RankData::GameCountryNames[] = {
    {"Flags/us", "USA"},      {"Flags/ru", "Russian Federation"},
    {"Flags/br", "Brazil"},   {"Flags/ca", "Canada"},
    {"Flags/cn", "China"},    {"Flags/fr", "France"},
    {"Flags/de", "Germany"},  {"Flags/jp", "Japan"},
    {"Flags/ro", "Romania"},  {"Flags/hu", "Hungary"},
    {"Flags/bg", "Bulgaria"}, {"Flags/il", "Israel"}};

const int RankData::GameFansLevelsNum[] = {
    23, 21, 21, 20, 20, 19, 19, 19, 18, 18, 17, 17, 17, 17, 17, 16, 16, 16, 16, 15, 15, 15, 14, 14, 14,
    14, 13, 13, 13, 13, 12, 12, 12, 12, 11, 11, 11, 11, 10, 10, 10, 10, 10, 9,  9,  9,  9,  8,  8,  8,
    8,  8,  7,  7,  7,  7,  7,  6,  6,  6,  6,  6,  5,  5,  5,  5,  5,  4,  4,  4,  4,  4,  4,  3,  3,
    3,  3,  3,  3,  3,  2,  2,  2,  2,  2,  2,  2,  2,  1,  1,  1,  1,  1,  1,  1,  0,  0,  0,  0,  0};

}  // namespace Game
