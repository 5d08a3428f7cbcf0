# The message classes that protoc makes of the schema files are a part of the layer.
file(GLOB schemas CONFIGURE_DEPENDS protocol/*.proto)
protobuf_generate(PROTOS ${schemas} APPEND_PATH PROTOC_OUT_DIR ${CMAKE_BINARY_DIR}/schema OUT_VAR generated)
target_sources(protocol PRIVATE ${generated})
target_include_directories(protocol SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/schema)
target_link_libraries(protocol PUBLIC protobuf::libprotobuf)

# Their headers are precompiled once for this layer and those above: parsing them costs 3 s a source
# file otherwise. The flags, and the empty checksum, let ccache share objects between checkouts; it
# still sees every change, because it hashes the headers' own text too.
set_source_files_properties(${generated} PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>)
file(WRITE ${CMAKE_BINARY_DIR}/CMakeFiles/protocol.dir/cmake_pch.hxx.pch.sum "")
target_compile_options(protocol PRIVATE "SHELL:-Xclang -fno-pch-timestamp")
target_precompile_headers(protocol PRIVATE protocol/Protocol.h)
