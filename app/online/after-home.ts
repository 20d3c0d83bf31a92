// What this area registers once the first screen stands, one import a line.
import "./client/reauth.ts";
import "./client/room-client.ts";
import "./sync/background-sync.ts";
import "./account/personalization.ts";
import "./account/profile-menu.ts";
import "./account/settings.ts";
import "./server-messages.ts";
import "./classroom/class-home.ts";
import "./classroom/launch-session.ts";
import "./classroom/return-to-lesson.ts";
import "./classroom/room-reports.ts";
import "./classroom/solo-score.ts";
