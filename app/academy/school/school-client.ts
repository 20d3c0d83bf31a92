// The one way from the academy to its service.

import { addUiRows, appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { AcademyActionName, AcademyPayload } from "../../online/client/academy-operations.ts";
import type { RoomRequestError } from "../../online/client/request-error.ts";
import { RoomClient } from "../../online/client/room-client.ts";
import { syncAccountInBackground } from "../../online/sync/background-sync.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import { refreshAcademy, showAcademyNews } from "../session/academy-screen.ts";
import { type AcademySession, academyMessage } from "../session/academy-session.ts";
import { academyGuard } from "../session/actions.ts";
import { dropReading, isRefusal, type OperationFamily, runOperation } from "./client/operations.ts";
import { academyOnlineAllowed, isReady, isSameSession, mayAsk, requestOwner } from "./client/school-access.ts";
import { schoolClientRows } from "./client/school-client-ui-rows.ts";
import { academyApplySchoolResponse } from "./client/take-in.ts";
import { schoolState } from "./school-state.ts";

addUiRows("schoolClient", schoolClientRows);

export { academyLoadGuildDirectory } from "./client/directory.ts";
export { academyOnlineAllowed } from "./client/school-access.ts";

/** A plain action, such as "create". Null when it was refused; the reason has been said. */
export async function academyPost(
  session: AcademySession,
  action: AcademyActionName,
  payload: AcademyPayload = {},
  syncRoom = false,
): Promise<SchoolReply | null> {
  const state = schoolState(session);
  const isAnswer = action === "answer";
  // An answer is known by its own id, whatever else waits.
  const isBarred = !isAnswer && state.pending !== null && state.pending.family !== "market";
  if (!mayAsk(session) || (state.isBusy && !state.quietRead) || isBarred || !isReady(session)) return null;
  dropReading(session);
  state.isBusy = true;
  refreshAcademy(session);
  try {
    // The service builds on the room that the account knows. An old one will do.
    if (syncRoom) await syncAccountInBackground();
    if (!mayAsk(session)) return null;
    const reply = await RoomClient.academyAction(ONLINE_SERVER_URL, action, { ...payload, ...requestOwner(session) });
    return academyApplySchoolResponse(session, reply) ? reply : null;
  } catch (caught) {
    if (!isSameSession(session)) return null;
    const error = caught as RoomRequestError;
    if (isRefusal(error)) state.pendingAnswer = null;
    if (isAnswer && (error.status === 409 || error.status === 410))
      Object.assign(state, { challengeOpen: false, challenge: null, isLoaded: false });
    const text = isServiceMissing(error)
      ? runtimeUi("La partie école de cette bêta nécessite la mise à jour du serveur. Votre salle reste disponible.")
      : appErrorUi(error) || runtimeUi("La connexion à l’école a échoué. Réessayez.");
    academyMessage(session, text, true);
    // An exercise stays on the screen until its answer is confirmed.
    if (!isAnswer || !state.isLoaded) readAgain(session);
    return null;
  } finally {
    state.isBusy = false;
  }
}

/** The school may be another than the one that is shown: it may even have been founded. The caller draws first. */
function readAgain(session: AcademySession): void {
  setTimeout(() => academyRefreshSchool(session, true));
}

/** The service itself names what it did not find, such as a code. */
const isServiceMissing = ({ status, beta }: RoomRequestError): boolean => status === 404 && !beta;

/** True when the school has been read. `quiet`: nobody waits for it, and nobody hears of a failure. */
export async function academyRefreshSchool(session: AcademySession, quiet = false): Promise<boolean> {
  const state = schoolState(session);
  if (!mayAsk(session) || state.isBusy || (quiet && state.quietRead)) return false;
  const reading = {};
  const shown = () => {
    const { school, challenge, features, application, personal, isLoaded } = state;
    return JSON.stringify({ school, challenge, features, application, personal, isLoaded });
  };
  const before = shown();
  Object.assign(state, { quietRead: reading, isBusy: !quiet });
  if (!quiet) refreshAcademy(session);
  const { playerId, accountToken } = requestOwner(session);
  try {
    const reply = await RoomClient.fetchAcademy(ONLINE_SERVER_URL, playerId, accountToken);
    if (state.quietRead !== reading || !academyApplySchoolResponse(session, reply)) return false;
    if (!quiet) academyMessage(session);
    return true;
  } catch (error) {
    if (quiet || state.quietRead !== reading || !isSameSession(session)) return false;
    const text = isServiceMissing(error as RoomRequestError)
      ? runtimeUi(
          "La partie école de cette bêta attend la mise à jour du serveur. Votre salle et vos missions restent disponibles.",
        )
      : appErrorUi(error) || runtimeUi("Impossible de joindre l’école.");
    academyMessage(session, text, true);
    return false;
  } finally {
    if (state.quietRead === reading) {
      Object.assign(state, { quietRead: null, isBusy: false });
      if (quiet && shown() !== before && ["school", "room"].includes(session.tab)) showAcademyNews(session);
    }
  }
}

export async function academyEnableOnline(session: AcademySession): Promise<void> {
  if (!academyGuard(session)) return;
  if (!academyOnlineAllowed(true)) {
    const refusal = runtimeUi("Le jeu en ligne est désactivé par les réglages ou le contrôle parental.");
    return academyMessage(session, refusal, true);
  }
  saveSettings({ ...viewData().settings, offlineMode: false });
  await academyRefreshSchool(session);
}

// ------------------------------------------------------------------ operations that count once

const counter: OperationFamily = {
  name: "market",
  actions: ["market-deposit", "market-fulfill", "market-upgrade", "market-buy", "market-equip"],
  allows(session, action) {
    const { school, features } = schoolState(session);
    if (action === "market-upgrade" && !academyGuildCanSpend(session)) return false;
    // Rewards belong to the player, in whatever school he is.
    if (action !== "market-equip" && !school?.market) return false;
    return !["market-buy", "market-equip"].includes(action) || features.marketLifeBeta === true;
  },
  handsOver: {
    action: "market-deposit",
    unsynced: () => runtimeUi("Synchronisez votre salle avant de déposer un objet au comptoir."),
    seriesOpen: () => runtimeUi("Terminez votre série personnelle avant de déposer un objet."),
  },
  waiting: () => runtimeUi("Une opération attend confirmation. Réessayez cette opération avant d’en lancer une autre."),
  interrupted: () => runtimeUi("La connexion au comptoir a été interrompue. Réessayez pour confirmer l’opération."),
  settled(session, { action, payload }) {
    const id = String(payload["requestId"]);
    const state = schoolState(session);
    switch (action) {
      case "market-deposit":
        state.event = { id, kind: "deposit" };
        return runtimeUi("Objets déposés dans la réserve commune. Votre stock personnel a été mis à jour.");
      case "market-fulfill":
        state.event = { id, kind: "sale" };
        return runtimeUi("Commande vendue. Les gains des contributeurs et la caisse de l’école sont enregistrés.");
      case "market-upgrade":
        state.event = { id, kind: "upgrade" };
        return runtimeUi("Amélioration du comptoir enregistrée pour toute l’école.");
      case "market-buy":
        return runtimeUi("Découverte achetée et équipée. Vos jetons personnels ont été mis à jour.");
      default:
        return runtimeUi("Apparence personnelle enregistrée.");
    }
  },
};

const guild: OperationFamily = {
  name: "guild",
  actions: [
    ...(["guild-settings", "guild-role", "guild-transfer", "guild-kick"] as const),
    ...(["guild-review", "guild-cancel", "join-public"] as const),
  ],
  allows: (session) => schoolState(session).features.guildManagementBeta === true,
  async agrees(session, action, { targetId }) {
    if (action !== "guild-transfer" && action !== "guild-kick") return true;
    const { playerId: own } = requestOwner(session);
    const target = schoolState(session).school?.members.find(({ playerId }) => playerId === targetId);
    if (!target || target.playerId === own) return false;
    const v0 = target.alias;
    const cancelLabel = runtimeUi("Annuler");
    return showQuitConfirmModal(
      action === "guild-transfer"
        ? {
            title: runtimeUi("Transférer la direction de la guilde ?"),
            message: runtimeUi(
              "{v0} deviendra maître de la guilde. Vous conserverez votre salle et deviendrez officier.",
              { v0 },
            ),
            warning: runtimeUi("Le nouveau maître pourra gérer les rôles et la direction de la guilde."),
            confirmLabel: runtimeUi("Transférer la direction"),
            cancelLabel,
          }
        : {
            title: runtimeUi("Exclure ce membre pendant sept jours ?"),
            message: runtimeUi(
              "{v0} quittera la guilde et ne pourra pas la rejoindre pendant sept jours. Sa salle et ses récompenses personnelles restent acquises.",
              { v0 },
            ),
            warning: runtimeUi("Les objets déjà donnés restent dans la réserve commune."),
            confirmLabel: runtimeUi("Exclure sept jours"),
            cancelLabel,
          },
    );
  },
  waiting: () => runtimeUi("Confirmez la gestion de guilde en attente avant une autre opération."),
  interrupted: () => runtimeUi("La confirmation de guilde a été interrompue. Réessayez la même opération."),
  settled(session, _, { application }) {
    const state = schoolState(session);
    state.memberView = null;
    // A name or who may join has perhaps just changed.
    Object.assign(state.directory, { search: null, ranking: null });
    return application
      ? runtimeUi("Votre candidature est enregistrée. Un responsable de la guilde pourra l’examiner.")
      : runtimeUi("Gestion de guilde enregistrée.");
  },
};

const quest: OperationFamily = {
  name: "quest",
  actions: ["quest-contribute", "quest-vote", "quest-resolve"],
  allows(session, action) {
    const { school, features } = schoolState(session);
    if (!school || features.grandProjectsBeta !== true) return false;
    return action !== "quest-resolve" || school.permissions.spendTreasury;
  },
  agrees: async (_, action) =>
    action !== "quest-resolve" ||
    showQuitConfirmModal({
      title: runtimeUi("Terminer le choix collectif ?"),
      message: runtimeUi(
        "Le choix majoritaire parmi les votes déjà exprimés guidera la suite de cette quête. Les membres qui n’ont pas voté pourront participer aux prochaines étapes.",
      ),
      warning: runtimeUi("Cette décision sera conservée pour toute la guilde."),
      confirmLabel: runtimeUi("Valider le choix collectif"),
      cancelLabel: runtimeUi("Attendre d’autres votes"),
    }),
  handsOver: {
    action: "quest-contribute",
    unsynced: () => runtimeUi("Synchronisez votre salle avant de contribuer à la quête."),
    seriesOpen: () => runtimeUi("Terminez votre série personnelle avant de contribuer à la grande quête."),
  },
  waiting: () => runtimeUi("Confirmez votre contribution de quête en attente avant une autre action."),
  interrupted: () => runtimeUi("La contribution attend une confirmation. Réessayez la même opération."),
  settled(session, { action }, { questEvent }) {
    if (questEvent) schoolState(session).event = questEvent;
    return action === "quest-vote"
      ? runtimeUi("Votre vote est enregistré pour la quête de l’école.")
      : action === "quest-resolve"
        ? runtimeUi("Le choix collectif est enregistré. Une nouvelle étape attend votre guilde.")
        : runtimeUi("Contribution enregistrée. Les objets sont remis à la quête commune.");
  },
};

/** These run one operation that must count once. Null sends the one that waits again. True when the service has done it. */
const runs =
  (family: OperationFamily) =>
  async (session: AcademySession, action: AcademyActionName | null, payload?: AcademyPayload): Promise<boolean> => {
    const isDone = await runOperation(session, family, action, payload);
    if (!schoolState(session).isLoaded) readAgain(session);
    return isDone;
  };
export const academyMarketAction = runs(counter);
export const academyGuildAction = runs(guild);
export const academyGrandQuestAction = runs(quest);

/** A master leaves only when nobody remains. */
export function academyGuildCanLeave(session: AcademySession): boolean {
  const { school } = schoolState(session);
  return !school || school.ownerId !== requestOwner(session).playerId || school.members.length <= 1;
}

/** A service without roles lets every member spend. */
export function academyGuildCanSpend(session: AcademySession): boolean {
  const { features, school } = schoolState(session);
  return features.guildManagementBeta !== true || school?.permissions.spendTreasury === true;
}
