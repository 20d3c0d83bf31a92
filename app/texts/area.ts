// The files of this area that register something when the page loads, one import per line.
import "./card-screens.ts";
import "./classic-questions.ts";
import "./cosmetic-labels.ts";
import "./keyed/keyed-texts.ts";
