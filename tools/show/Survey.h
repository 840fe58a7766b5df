#pragma once

class Camera;
struct Image;

// Puts a grid of dots on the camera's picture, and writes below each where in the world a ray through it meets the
// scene. Dots on what one can stand on are green. It tells a level's author the coordinates of what the nest sees.
void WriteSurvey(Image& picture, const Camera& camera);
