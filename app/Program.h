// What the program is made of. Folders never name those that stand further down: what they must start or bind there
// is handed to them here.
#pragma once

// Makes all types known that scenes, templates and servers may name, and hangs every folder's work into the frame.
// Once, at the start.
void RegisterAllTypes();
