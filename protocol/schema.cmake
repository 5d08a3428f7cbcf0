# The message classes that protoc makes of the schema files are a part of the layer.
file(GLOB schemas CONFIGURE_DEPENDS protocol/*.proto)
protobuf_generate(PROTOS ${schemas} APPEND_PATH PROTOC_OUT_DIR ${CMAKE_BINARY_DIR}/schema OUT_VAR generated)
target_sources(protocol PRIVATE ${generated})
target_include_directories(protocol SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/schema)
target_link_libraries(protocol PUBLIC protobuf::libprotobuf)
set_source_files_properties(${generated} PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
