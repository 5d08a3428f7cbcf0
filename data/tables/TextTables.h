#pragma once
#include "data/Languages.h"
#include "data/tables/Table.h"

namespace VX {

// A text in all languages.
class TextRow : public TableRow {
public:
    const string& id() const { return mId; }
    const string& In(int language) const { return mTexts[LanguageIndex(language)]; }
    void VisitColumns(ColumnVisitor& visitor) final {
        visitor.Column("id", mId);
        for (size_t i = 0; i < std::size(kLanguages); ++i) visitor.Column(kLanguages[i].column, mTexts[i]);
    }

private:
    string mId, mTexts[std::size(kLanguages)];
};

struct CfgLangItem final : TextRow {
    const char* ClassName() const override { return "CfgLangItem"; }
};
struct CfgLang final : Table<CfgLangItem> {
    using Table::Table;
};

// The texts of the loading screens, which show before the other tables are there.
struct CfgLoadingLangItem final : TextRow {
    const char* ClassName() const override { return "CfgLoadingLangItem"; }
};
struct CfgLoadingLang final : Table<CfgLoadingLangItem> {
    using Table::Table;
};

// The languages that the player may choose.
TABLE(CfgLanguageParam, (int, id), (string, text), (int, weight));

}  // namespace VX
