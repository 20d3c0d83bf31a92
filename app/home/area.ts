// Everything that this area registers when the page loads, one import a line.
import "./catalogue.ts";
import "./challenge-pages.ts";
import "./homes.ts";
import "./shell.ts";
import "./weekly-mission.ts";
import "./weekly-mission-page.ts";
