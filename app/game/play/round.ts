// The functions of a game call each other in a circle, which imports cannot express. This file connects them.
import { offer } from "../../core/page.ts";
import { afficherResultats } from "../results/ending.ts";
import { quitterPartieSolo } from "./leave-replay.ts";
import { catchUpClocks } from "./question-clocks.ts";
import { questionSuivante, validerReponse } from "./question-screen.ts";
import { choisirStyle } from "./start.ts";

offer({
  afficherResultats,
  choisirStyle,
  questionSuivante,
  quitterPartieSolo,
  validerReponse,
});
document.addEventListener("visibilitychange", catchUpClocks);
