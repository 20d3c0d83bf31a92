// What this area registers once the first screen stands, one import a line.
import "./client/reauth.ts";
import "./client/room-client.ts";
import "./sync/background-sync.ts";
import "./account/personalization.ts";
import "./account/profile-menu.ts";
import "./account/settings.ts";
import "./family/child-homework.ts";
import "./family/family-screen.ts";
import "./homework/asking.ts";
import "./homework/cards.ts";
import "./homework/requests-banner.ts";
import "./server-messages.ts";
import "./teacher/classes-screen.ts";
