// Everything that this area registers when the page loads, one import a line.
import "./catalogue.ts";
import "./challenge-pages.ts";
import "./homes.ts";
import "./language-switch.ts";
import "./main-menu.ts";
import "./shell.ts";
import "./theme-switch.ts";
import "./weekly-mission-page.ts";
import "./weekly-mission.ts";
import "./window-bridge.ts";
