// Everything that this area registers when the page loads, one import a line.
import "./cards/register-cards.ts";
import "./keyed-texts.ts";
import "./round.ts";
