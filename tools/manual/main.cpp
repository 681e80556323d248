/*
 * Reads the Markdown source and sets it as a PDF. Pictures are looked for in the folder of the
 * source, so their names do not depend on the working folder.
 */
#include "tools/manual/WritePdf.h"

#include <fstream>
#include <iostream>

int main(int argc, char** argv) try {
    if (argc != 3) {
        std::cerr << "usage: manual SOURCE.md OUT.pdf\n\nSets the user manual.\n";
        return 2;
    }
    const std::filesystem::path path = argv[1];
    std::ifstream source(path);
    if (!source) throw std::runtime_error("cannot read " + path.string());
    Manual::WritePdf(Manual::ReadManual(source), path.parent_path(), argv[2]);
} catch (const std::exception& error) {
    std::cerr << "manual: " << error.what() << '\n';
    return 1;
}
