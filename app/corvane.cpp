#include "engine/platform/Application.h"

int main(int argumentCount, char** arguments) {
    return Com::Velquor::Application::Main(argumentCount, arguments, {.title = "Corvane", .scene = "Showcase"});
}
