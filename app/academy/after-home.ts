// What this area registers once the first screen stands, one import a line.
import "./session/academy.ts";
import "./room/room-tab.ts";
import "./room/keepsakes.ts";
import "./room/missions-tab.ts";
