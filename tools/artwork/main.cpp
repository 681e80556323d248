/*
 * Makes the folder named by the one argument and has the pictures drawn into it; wrong usage
 * returns 2, an exception 1.
 */
#include "tools/artwork/Look.h"

#include <iostream>

int main(int argc, char** argv) try {
    if (argc != 2) {
        std::cerr << "usage: artwork FOLDER\n\nDraws the pictures of the default skin.\n";
        return 2;
    }
    std::filesystem::create_directories(argv[1]);
    Artwork::DrawPanel(argv[1]);
    Artwork::DrawControls(argv[1]);
    Artwork::DrawButtons(argv[1]);
} catch (const std::exception& error) {
    std::cerr << "artwork: " << error.what() << '\n';
    return 1;
}
