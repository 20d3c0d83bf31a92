// The page with all later parts loaded at once, for development and for tests of all screens.
import "../app/modes/after-home.ts";
import "../app/online/after-home.ts";
import "../app/academy/after-home.ts";
import "../app/main.ts";
