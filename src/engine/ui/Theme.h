#pragma once

#include "engine/core/Ease.h"
#include "engine/drawing/Painter.h"
#include "engine/text/TextLayout.h"

namespace Engine {

struct ButtonStyle {
  Surface face, disabled, chosen;
  TextStyle text;
  Color disabledInk, chosenInk;
  float height;
};

struct Motion {
  float seconds;
  EaseType ease;
};

/// What every screen shares. Screens name these, never a colour or a size of their own;
/// the values stand in Theme.cpp, so that tuning them compiles one file.
namespace Theme {

extern const Color ink, softInk, paper, line, coral, sun, leaf, sea, wrong, shadow;

extern const TextStyle display;  ///< The one word or title a screen is about.
extern const TextStyle title, heading, body, placeholder, caption, fault;
extern const TextStyle sign, logo;  ///< Outlined, to stand on scenery.

extern const Surface card;   ///< Holds a form or a question.
extern const Surface plate;  ///< Holds a few words on top of a picture.
extern const Surface tint;   ///< Over the screen behind a question.
extern const Surface field, fieldInUse, fieldWrong, caret;
extern const Surface tickBox, ticked;
extern const Surface brass, glass;  ///< The rim of what belongs to the ship, and its windows.
extern const Surface track, bar, thumb;
extern const Surface list;    ///< Holds the choices of a dropdown.
extern const Surface spoken;  ///< Behind the word that is being read out.

extern const ButtonStyle primary;    ///< The one thing to press.
extern const ButtonStyle secondary;  ///< The other choices.
extern const ButtonStyle quiet;      ///< A way out that should not call: a link.
extern const ButtonStyle tile;       ///< One of a few large pictures to choose from.
extern const ButtonStyle tab;        ///< One of a few that stay down.
extern const ButtonStyle choice;     ///< Something on or off.
extern const ButtonStyle option;     ///< One line of a list.
extern const ButtonStyle round;      ///< A picture only: pause, help, back.

extern const float tightGap, gap, wideGap, margin;
extern const float touch;  ///< The least size of what a child presses.

extern const Motion press, appear, leave, pop;

}  // namespace Theme
}  // namespace Engine
