// Connects the academy to the shared code for exercises that outlive their screen.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { viewData } from "../../core/record/storage.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import type { KeptGame } from "../../modes/session/kept-exercises/kept-game.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { presentAcademy } from "../../texts/exercises/present-academy.ts";
import { isOnTab, leaveAcademyTab, refreshAcademy, renderAcademy } from "./academy-screen.ts";
import { type AcademySession, type AcademyTypes, academyRoom } from "./academy-session.ts";
import { academyError, rewardSummary } from "./academy-text.ts";
import { academyRoomChange } from "./room-change.ts";
import { actionWitnesses, forgetBegun, sharedSchool } from "./tabs.ts";
import { ACADEMY_FIELDS } from "./waiting-run.ts";

/** Actions without exercises that have a results page all the same. */
const CELEBRATED: readonly AcademyAction["type"][] = ["chapter", "deliverTheory", "deliverCommission"];

/**
 * The shared code calls these functions, and the session carries values between them: `acted`
 * stores the change that the results page shows later, and the departure of an expedition leaves a
 * mark that `passed` compares. Calls to `sharedSchool` are optional, so the academy also works
 * when the school has not registered a function.
 */
export const academyGame: KeptGame<AcademyTypes> = {
  name: "academie_savoirs",
  prefix: "academy",
  fields: ACADEMY_FIELDS,
  errorText: academyError,
  stateIn: academyRoom,
  readRun: AcademyRules.normalizeRun,
  canAction: (room, action) => AcademyRules.canAction(room, action),
  apply: AcademyRules.apply,
  exercises: AcademyQuestions,
  makeExercises: (level, { type, target }) => AcademyQuestions.series(level, type, target),
  present: presentAcademy,
  // Read from the room's current statistics, so the number follows the state of the room.
  hints: (room) => AcademyRules.stats(room).hints,
  facts(room) {
    const { upgradeCount: upgrades, apprentices, roomLevel, missions } = AcademyRules.stats(room);
    return { upgrades, apprentices, roomLevel, missions };
  },
  beforeSave(data, room, action) {
    for (const { beforeSave } of actionWitnesses()) beforeSave?.(data, room, action);
  },
  // Needs the room from before the action, since the stored one is already the new one.
  // `lastChange` is set before the witnesses run, so they can rely on it.
  acted(session: AcademySession, before, action, receipt) {
    const room = academyRoom();
    session.lastChange = academyRoomChange(before, room, action);
    for (const { saved } of actionWitnesses()) saved?.(session, room, action, receipt);
  },
  // Must follow `acted`, whose `lastChange` it puts on the results page. Actions outside the list
  // get a message only.
  showDone(session: AcademySession, action, { reward, state }) {
    if (CELEBRATED.includes(action.type)) session.result = { action, reward, change: session.lastChange };
    else tell(session, rewardSummary(reward, action, state));
    // An expedition is not celebrated, so its message has just been told. The mark is taken after
    // that message; taken earlier, it would not match in `passed`.
    if (action.type === "expedition") session.departure = session.messages;
  },
  // Finished exercises get a results page whatever the action, with the right answers and the
  // progression added.
  showEarned(session: AcademySession, { run: { action }, outcome: { reward }, correct, progression }) {
    session.result = { action, reward, change: session.lastChange, correct, progression };
  },
  draw: (session: AcademySession) => renderAcademy(session),
  opened: (session: AcademySession) => sharedSchool.opened?.(session, viewData()),
  passed(session: AcademySession) {
    const { active, ready } = AcademyRules.expeditionStatus(academyRoom());
    // The return is announced only if `messages` is still what it was at the departure. After
    // another message, the expedition is just shown as ready.
    const isNews = ready && session.messages === session.departure;
    // Happens on other tabs too; only the drawing below depends on the tab.
    if (isNews) tell(session);
    // Updates the progress of an expedition. During an exercise a redraw would discard the typed answer.
    if (isOnTab(session) && active) (isNews ? renderAcademy : refreshAcademy)(session);
    // Called at the end whatever the tab or expedition, so the school can follow the time as well.
    sharedSchool.passed?.(session);
  },
  closes(session: AcademySession) {
    leaveAcademyTab(session);
    sharedSchool.closes?.(session);
  },
  // Without an answer from the school, the player counts as not exercising.
  isExercising: (session: AcademySession) => sharedSchool.isExercising?.(session) ?? false,
  // Another room has taken the place of the old one, so a change computed from the old one must
  // not be shown any more.
  adopted(session: AcademySession) {
    session.lastChange = null;
    forgetBegun(session);
  },
  // While the service has not confirmed an operation with the room, the room may not change. The player is led to the
  // tab where the operation can be confirmed.
  isHeldBack(session: AcademySession) {
    // Has effects only when an operation is awaited; otherwise the action goes on and the screen
    // stays as it is.
    if (!sharedSchool.isAwaited?.(session)) return false;
    // The result is cleared together with the change of tab, so that no old results page stands in
    // the way of the confirmation.
    Object.assign(session, { tab: "school", result: null });
    tell(session, runtimeUi("Confirmez l’opération du comptoir avant de modifier votre salle."), true);
    return true;
  },
  holdsStill: (session: AcademySession) => sharedSchool.isHandingOver?.(session) ?? false,
  givesWay: (session: AcademySession) => sharedSchool.givesWay?.(session),
  // A function and not a constant, so the texts are looked up at the time of use.
  texts: () => ({
    changed: runtimeUi(
      "Votre salle a été mise à jour dans une autre fenêtre ou par la synchronisation. La dernière sauvegarde est chargée.",
    ),
    notOpened: runtimeUi("Impossible d’enregistrer votre salle. Libérez de l’espace sur cet appareil avant de jouer."),
    notDone: runtimeUi("Ce choix n’a pas pu être enregistré. Réessayez après avoir libéré de l’espace."),
    notBegun: runtimeUi("Impossible d’enregistrer la série. Vos ressources sont conservées."),
    // `v0` is the explanation of the mistake, and the request to try again is put after it.
    mistake: (v0) => runtimeUi("{v0} Réessaie pour valider cette étape.", { v0 }),
    rightNotKept: runtimeUi("Cette réponse n’a pas pu être enregistrée. Réessayez."),
    wrongNotKept: runtimeUi("Impossible d’enregistrer cette réponse. Réessayez."),
    notGoneOn: runtimeUi("L’exercice suivant n’a pas pu être enregistré."),
    paused: runtimeUi("Votre série est enregistrée. Vous pourrez la reprendre à cette étape."),
    notPaused: runtimeUi(
      "La sauvegarde a échoué. Libérez de l’espace puis réessayez ; vos ressources sont conservées.",
    ),
    cancels: {
      title: runtimeUi("Annuler cette série ?"),
      message: runtimeUi("Les exercices déjà réussis de cette série seront effacés. Vos ressources sont conservées."),
      warning: "",
      confirmLabel: runtimeUi("Annuler la série"),
      cancelLabel: runtimeUi("Garder la série"),
    },
    cancelled: runtimeUi("Série annulée. Vos ressources sont conservées."),
    notCancelled: runtimeUi("L’annulation n’a pas pu être enregistrée."),
    notFinished: runtimeUi(
      "L’enregistrement a échoué. Libérez de l’espace puis réessayez : vos ressources et vos XP sont conservés.",
    ),
    // The error is already a text for the player and is passed on unchanged.
    notEarned: (error) => error,
    leaves: runtimeUi("Votre progression est enregistrée. Quitter l’académie ?"),
  }),
};
