// The forge's rules, texts and screens for the shared code of games that keep their exercises.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { drawSeries } from "../../rules/draws.ts";
import { apply, canAction } from "../../rules/forge/actions.ts";
import { calculationOf, ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { regional } from "../../rules/forge/regional-exercises.ts";
import { normalizeRun } from "../../rules/forge/run.ts";
import { presentForge } from "../../texts/exercises/present-exercise.ts";
import { tell } from "../session/kept-exercises/keeping.ts";
import type { KeptGame } from "../session/kept-exercises/kept-game.ts";
import { renderForge } from "./forge-screen.ts";
import { type ForgeSession, type ForgeTypes, forgeEconomy, forgeStats, forgeText } from "./forge-session.ts";
import { FORGE_FIELDS } from "./waiting-run.ts";

/**
 * Rules that already fit the shared code are handed over as they are. `stateIn` also works without
 * an argument: `forgeEconomy` then reads the current record.
 */
export const forgeGame: KeptGame<ForgeTypes> = {
  name: "forge_nombres",
  prefix: "forge",
  fields: FORGE_FIELDS,
  errorText: forgeText,
  stateIn: forgeEconomy,
  readRun: normalizeRun,
  canAction,
  apply,
  exercises: ForgeQuestions,
  // Only expeditions depend on the target, because their exercises belong to a region. For the
  // other actions, level, type and place decide, so two recipes of the same level draw from the
  // same kind of exercises.
  makeExercises: (level, { type, target }, count) =>
    drawSeries(
      count,
      (place) => (type === "expedition" ? regional(level, target, place) : ForgeQuestions.create(level, type, place)),
      calculationOf,
    ),
  present: presentForge,
  hints: (economy) => forgeStats(economy).hints,
  // The counts come from the economy that is passed in, not from the record. The caller therefore
  // decides whether they describe the time before or after the action.
  facts(economy, firstTry) {
    const { crafts, expeditions, workshopLevel, completedCampaign } = forgeStats(economy);
    return { crafts, expeditions, workshopLevel, completedCampaign, firstTry };
  },
  // An action without exercises has no screen of its own: its summary becomes the message of the
  // session.
  showDone: (session, _, { reward }) => tell(session, forgeText(reward.summary)),
  // Keeping the end in the session is enough to change the screen: `screenOf` shows the results as
  // long as `result` is set and no series is open. The button back to the workshop clears it.
  showEarned(session, end) {
    session.result = end;
  },
  // Safe to call late, because `renderForge` draws nothing for a session that is finished or no
  // longer the current one.
  draw: (session: ForgeSession) => renderForge(session),
  // A function, not a plain object, because the texts must be looked up when they are needed.
  // While this module loads, `forge.ts` has not yet added the rows of the forge with `addUiRows`.
  texts: () => ({
    changed: runtimeUi(
      "Votre atelier a été modifié dans une autre fenêtre ou par la synchronisation. La dernière sauvegarde est chargée ; choisissez votre prochaine action.",
    ),
    notOpened: runtimeUi("Impossible d’enregistrer l’atelier sur cet appareil. Libérez de l’espace avant de jouer."),
    notDone: runtimeUi("L’action n’a pas pu être enregistrée. Réessayez après avoir libéré de l’espace."),
    notBegun: runtimeUi("Impossible d’enregistrer le défi. Aucun matériau n’a été dépensé."),
    // The explanation is put into the sentence as a value, so one translated row serves for every
    // mistake.
    mistake: (explanation) =>
      runtimeUi("Prenons le temps : {explanation} Réessaie pour valider cette étape.", { explanation }),
    rightNotKept: runtimeUi("Cette réponse n’a pas pu être enregistrée. Réessayez après avoir libéré de l’espace."),
    wrongNotKept: runtimeUi("Impossible d’enregistrer cette réponse. Réessayez après avoir libéré de l’espace."),
    notGoneOn: runtimeUi("L’exercice suivant n’a pas pu être enregistré. Réessayez."),
    paused: runtimeUi("Votre défi est enregistré. Vous pourrez le reprendre à cette étape."),
    notPaused: runtimeUi(
      "L’enregistrement a échoué. Libérez de l’espace sur cet appareil, puis réessayez. Aucun matériau n’a été dépensé.",
    ),
    cancels: {
      message: runtimeUi("Annuler ce défi ? Les matériaux sont conservés. Vous pourrez préparer une autre commande."),
      warning: "",
    },
    cancelled: runtimeUi("Défi annulé. Vos matériaux sont conservés."),
    notCancelled: runtimeUi("L’annulation n’a pas pu être enregistrée. Réessayez."),
    notFinished: runtimeUi(
      "L’enregistrement de la commande a échoué. Libérez de l’espace puis réessayez : ni matériaux, ni XP n’ont été modifiés.",
    ),
    // `error` fills the start of the sentence. The rest tells the player that the challenge is
    // kept although the action was refused.
    notEarned: (error) => runtimeUi("{error} Votre défi reste enregistré.", { error }),
    leaves: runtimeUi("Votre défi est enregistré. Vous pourrez le reprendre à cette étape sans perdre vos matériaux."),
  }),
};
