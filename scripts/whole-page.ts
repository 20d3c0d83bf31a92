// The page with everything at once: for developers, whose page loads again on every change, and for whoever has to reach
// all of its screens.
import "../app/modes/after-home.ts";
import "../app/online/after-home.ts";
import "../app/academy/after-home.ts";
import "../app/main.ts";
