#pragma once

namespace VX {

// What the cells of a text table's column hold.
enum class FieldType {
    String,
    Bool,
    Int,
    Float,
    Vector2,
    Vector3,
    Color,
    Enum,
    StringArray,
    IntArray,
    FloatArray,
    BoolArray,
    Vector2Array,
    Vector3Array,
};

enum class DataFieldAssetType { Data, LocalizedLanguage, Prefab, TableKey, Texture };

}  // namespace VX
