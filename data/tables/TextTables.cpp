/*
 * Keeps one string for each entry of kLanguages, in the same order, so that the index from
 * LanguageIndex and the column name in VisitColumns both meet the right text.
 */
#include "data/tables/TextTables.h"

#include "data/Languages.h"

namespace VX {

TextRow::TextRow() : mTexts(std::size(kLanguages)) {}

const std::string& TextRow::In(int language) const { return mTexts[LanguageIndex(language)]; }

void TextRow::VisitColumns(ColumnVisitor& visitor) {
    visitor.Column("id", mId);
    for (size_t i = 0; i < mTexts.size(); ++i) visitor.Column(kLanguages[i].column, mTexts[i]);
}

}  // namespace VX
