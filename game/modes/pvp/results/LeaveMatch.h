#pragma once

// Ends the match, and returns to the lobby.
void LeaveMatch();
