// Everything that this area registers when the page loads, one import a line.
import "./card-screens.ts";
import "./classic-questions.ts";
import "./cosmetic-labels.ts";
import "./keyed/keyed-texts.ts";
