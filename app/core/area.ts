// Everything that this area registers when the page loads, one import a line.
import "./record/other-pages.ts";
import "./screen/page-listeners.ts";
import "./language/runtime-texts.ts";
import "./language/saved-language.ts";
