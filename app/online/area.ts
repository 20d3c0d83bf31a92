// Everything that this area registers when the page loads, one import a line.
import "./account/personalization.ts";
import "./account/profile-menu.ts";
import "./account/settings.ts";
import "./online-toast.ts";
