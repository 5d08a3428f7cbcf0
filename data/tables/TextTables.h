#pragma once
#include "data/tables/Table.h"

namespace VX {

// A text in all languages, whose list only the source includes: another one doesn't compile all that reads tables.
class TextRow : public TableRow {
public:
    TextRow();
    const string& id() const { return mId; }
    const string& In(int language) const;
    void VisitColumns(ColumnVisitor& visitor) final;

private:
    string mId;
    std::vector<string> mTexts;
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
