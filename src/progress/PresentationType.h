#pragma once

#include "engine/data/EnumNames.h"
#include "foundation/variables/GenericVariable.h"

namespace TandrelDatabase {

/// How a book of the library is cut into pages and read.
NAMED_ENUM(PresentationType, NormalFlow1Book, NormalFlow2Book, NormalFlow3Book, AudioBook, HybridBook)
using PresentationTypeVariable = GenericVariable<PresentationType>;

/// The kinds of page whose reading times are told apart.
NAMED_ENUM(PageType, NormalWordPage, NormalPhrasePage, NormalParagraphPage, HybridPhrasePage,
           InteractiveAssessmentPage)

}  // namespace TandrelDatabase
