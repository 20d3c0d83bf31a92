// What this area registers once the first screen stands, one import a line.
import "./session/academy.ts";
import "./room/room-tab.ts";
import "./room/keepsakes.ts";
import "./room/missions-tab.ts";
import "./workshop/workshop-tab.ts";
import "./workshop/delivered.ts";
import "./workshop/visitor-orders.ts";
import "./apprentices/apprentices-tab.ts";
import "./apprentices/duties.ts";
import "./apprentices/next-step.ts";
import "./expeditions/expeditions-tab.ts";
import "./expeditions/journal-tab.ts";
import "./expeditions/signal.ts";
import "./school/client/moments.ts";
import "./school/counter/commerce-guide.ts";
import "./school/contribution/contribution-screen.ts";
import "./school/school-tab.ts";
