#include "app/SceneStart.h"
#include "engine/Application.h"

int main(int count, char** arguments) { return Application::Run(count, arguments, RegisterStartScenes()); }
