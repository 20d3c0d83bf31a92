// The files of this area that register something when the page loads, one import per line.
import "./pages/catalogue.ts";
import "./pages/challenge-pages.ts";
import "./pages/homes.ts";
import "./shell/language-switch.ts";
import "./pages/main-menu.ts";
import "./shell/shell.ts";
import "./pages/weekly-mission-page.ts";
import "./pages/weekly-mission.ts";
import "./shell/window-bridge.ts";
import "./start/onboarding.ts";
