// Everything that this area registers when the page loads, one import a line.
import "./page-listeners.ts";
import "./runtime-texts.ts";
import "./saved-language.ts";
