// What this area registers once the first screen stands, one import a line.
import "./client/reauth.ts";
import "./client/room-client.ts";
import "./sync/background-sync.ts";
import "./account/change-user.ts";
import "./account/delete-account.ts";
import "./account/devices-screen.ts";
import "./account/new-account.ts";
import "./account/pairing-screen.ts";
import "./account/personalization.ts";
import "./account/recovery-screen.ts";
import "./account/profile-menu.ts";
import "./account/settings.ts";
import "./conquest/conquest-home.ts";
import "./family/game-menus.ts";
import "./family/pin-screens.ts";
import "./server-messages.ts";
