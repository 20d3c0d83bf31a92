// Everything that this area registers when the page loads, one import a line.
import "./account/settings.ts";
import "./account/personalization.ts";
