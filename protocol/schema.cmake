# The message classes that protoc makes of the schema files. Their headers are precompiled once for
# everyone: parsing them costs 3 s a source file otherwise.
file(GLOB schemas CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/protocol/*.proto)
if(schemas)
  add_library(schema OBJECT ${schemas})
  protobuf_generate(TARGET schema LANGUAGE cpp IMPORT_DIRS ${CMAKE_SOURCE_DIR}/protocol PROTOC_OUT_DIR ${CMAKE_BINARY_DIR}/schema)
  target_include_directories(schema SYSTEM PUBLIC ${CMAKE_BINARY_DIR}/schema)
  target_link_libraries(schema PUBLIC protobuf::libprotobuf)
  target_compile_options(schema PRIVATE -w)
endif()
