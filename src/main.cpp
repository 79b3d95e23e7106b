#include "app/SceneStart.h"
#include "app/UnattendedPlayer.h"
#include "engine/Application.h"

int main(int count, char** arguments) {
  Application::player = &UnattendedPlayer::Play;
  return Application::Run(count, arguments, RegisterStartScenes());
}
