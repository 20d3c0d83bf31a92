// The files of this area that register something when the page loads, one import per line.
import "./record/other-pages.ts";
import "./screen/page-listeners.ts";
import "./language/runtime-texts.ts";
import "./language/saved-language.ts";
