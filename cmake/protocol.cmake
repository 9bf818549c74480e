# The backend's messages: protocol/QV/Rpc/Tarquil/json.proto is included as "QV/Rpc/Tarquil/json.pb.h".
# The code of a package is compiled as one unit: most of the time of a small file goes into protobuf's headers.
file(GLOB_RECURSE schemas CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/protocol protocol/[!.]*.proto)
set(messages ${CMAKE_BINARY_DIR}/protocol)
file(MAKE_DIRECTORY ${messages})
foreach(schema ${schemas})
  string(REGEX REPLACE "proto$" "pb" made ${schema})
  add_custom_command(OUTPUT ${messages}/${made}.cc ${messages}/${made}.h VERBATIM DEPENDS protocol/${schema}
                     COMMAND ${PROTOC} --proto_path=${CMAKE_SOURCE_DIR}/protocol --cpp_out=${messages} ${schema})
  list(APPEND generated_code ${messages}/${made}.cc)

  cmake_path(GET schema PARENT_PATH package)
  cmake_path(GET schema STEM stem)
  list(APPEND packages ${package})
  string(APPEND headers_of_${package} "#include \"${made}.h\"\n")
  # Each generated file has two tables under the same file-local names.
  string(APPEND code_of_${package} "#define schemas ${stem}_schemas\n#define file_default_instances ${stem}_instances\n"
         "#include \"${made}.cc\"\n#undef schemas\n#undef file_default_instances\n")
endforeach()
list(REMOVE_DUPLICATES packages)
foreach(package ${packages})
  generate_source(package_units protocol/${package}.cpp "${headers_of_${package}}${code_of_${package}}")
endforeach()

set_source_files_properties(${generated_code} PROPERTIES HEADER_FILE_ONLY ON)
add_library(protocol STATIC ${package_units} ${generated_code})
target_include_directories(protocol SYSTEM PUBLIC ${messages})
target_compile_options(protocol PRIVATE -fno-sanitize=all)
target_link_libraries(protocol PUBLIC PkgConfig::PROTOBUF)
