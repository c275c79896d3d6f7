#pragma once

#include <string_view>
#include <vector>

/// What lies on the pieces of the coast, in cells of one unit: a carrot, a Bundle or a Tortoise. The last
/// three columns are above the water.
///
/// A running rabbit reaches the three lowest rows, a hop the fourth, and a full leap the sixth. Carrots hang
/// along a good leap, so a child who jumps for them clears what is below. Hops need 7 columns from one to the
/// next, also from piece to piece, and a full leap 10.
namespace Tandrel::RabbitRun::Layouts {

using Rows = std::vector<std::string_view>;

// clang-format off
inline const std::vector<Rows> tutorial{
    {"..c.c.c.c.c.c.c.c.c.",
     "....................",
     "....................",
     "...................."}};

inline const std::vector<Rows> carrots{
    {"........B...........",
     "......c...c.........",
     "....................",
     "....................",
     "................c...",
     "...................."},
    {".....ccc.......ccc..",
     "....................",
     "....................",
     "...................."},
    {".........c..........",
     "........c.c.........",
     "....................",
     "...c...........B....",
     "...................."}};

inline const std::vector<Rows> oneTortoise{
    {"........ccc.........",
     "....................",
     "................c...",
     ".........T.........."},
    {".........B..........",
     ".......c...c........",
     "....................",
     "....................",
     "....................",
     ".........T.........."}};

inline const std::vector<Rows> twoTortoises{
    {".....ccc......cBc...",
     "....................",
     "....................",
     "......T........T...."},
    {".......c........c...",
     "....................",
     "....................",
     ".......T........T..."}};

inline const std::vector<Rows> water{
    {".................ccc",
     "....................",
     "........c...........",
     "...................."},
    {"........B........ccc",
     "....................",
     "....................",
     "...................."}};

inline const std::vector<Rows> tortoiseAndWater{
    {"........ccc......ccc",
     "....................",
     "....................",
     ".........T.........."},
    {"........B...........",
     "......c...c.........",
     ".................ccc",
     "....................",
     "....................",
     "........T..........."}};

/// The top of the hill is one row high, from the sixth column to the twelfth.
inline const std::vector<Rows> hill{
    {".................ccc",
     "......c.c.c.........",
     "....................",
     "...................."},
    {"........B...........",
     "....................",
     "....................",
     "....................",
     "...................."}};
// clang-format on

}  // namespace Tandrel::RabbitRun::Layouts
