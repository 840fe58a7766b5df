#pragma once

class MainController;

// Time is up, and nothing has happened that the last picture could tell of. So it shows somebody whom the player was
// still after, and he makes off; or else a thing that was still to be seen to.
void ShowWhoGetsAway(MainController& mission);
// Somebody has just reached the end of his way, and the mission is lost by it. Behind the last picture he goes on.
void LetGoOn(const MainController& mission);
