// The operations that must count only once: at the counter, in the guild and for the grand quests.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../../core/screen/quit-modal.ts";
import { schoolState } from "../school-state.ts";
import type { OperationFamily } from "./operations.ts";
import { academyGuildCanSpend, requestOwner } from "./school-access.ts";

/**
 * Operations at the common counter. Of the three families here, this is the one without an agrees
 * step.
 */
export const counter: OperationFamily = {
  name: "market",
  actions: ["market-deposit", "market-fulfill", "market-upgrade", "market-buy", "market-equip"],
  // Judges by the loaded state. Wearing a reward without a school passes the first two checks and
  // then depends only on the feature flag; a deposit needs a school with a market, but no flag.
  allows(session, action) {
    const { school, features } = schoolState(session);
    // An upgrade needs the right to spend for the guild and, by the next check, a market as well.
    if (action === "market-upgrade" && !academyGuildCanSpend(session)) return false;
    // Rewards belong to the player, so they can be worn without a school.
    if (action !== "market-equip" && !school?.market) return false;
    // Compared with true, so a flag that is absent counts as switched off.
    return !["market-buy", "market-equip"].includes(action) || features.marketLifeBeta === true;
  },
  handsOver: {
    action: "market-deposit",
    // The texts are functions, so runtimeUi looks them up when a message is needed and not when
    // the module loads.
    unsynced: () => runtimeUi("Synchronisez votre salle avant de déposer un objet au comptoir."),
    seriesOpen: () => runtimeUi("Terminez votre série personnelle avant de déposer un objet."),
  },
  waiting: () => runtimeUi("Une opération attend confirmation. Réessayez cette opération avant d’en lancer une autre."),
  interrupted: () => runtimeUi("La connexion au comptoir a été interrompue. Réessayez pour confirmer l’opération."),
  // Records the event and returns the message for the player. Deposit, sale and upgrade replace
  // the school's event; buying and equipping leave the earlier one in place.
  settled(session, { action, payload }) {
    // The event takes the id of the request, which ties it to the operation that caused it.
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
      // Reached by market-equip, the one action of this family without its own case.
      default:
        return runtimeUi("Apparence personnelle enregistrée.");
    }
  },
};

export const guild: OperationFamily = {
  name: "guild",
  actions: [
    ...(["guild-settings", "guild-role", "guild-transfer", "guild-kick"] as const),
    ...(["guild-review", "guild-cancel", "join-public"] as const),
  ],
  // Does not ask for a school, because join-public is used by players who have none. The player's
  // role isn't examined here either.
  allows: (session) => schoolState(session).features.guildManagementBeta === true,
  // Only a transfer and an exclusion ask the player first. A change of role, for example, returns
  // true at once.
  async agrees(session, action, { targetId }) {
    if (action !== "guild-transfer" && action !== "guild-kick") return true;
    const { playerId: own } = requestOwner(session);
    const target = schoolState(session).school?.members.find(({ playerId }) => playerId === targetId);
    // Without a dialog, the answer is no if the target is missing from the loaded member list or
    // is the player. This also guarantees an alias for the texts below.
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
    // The open member view may show someone who was just excluded or has a new role, so it is
    // closed.
    state.memberView = null;
    // The loaded pages may contain the old name or the old setting for joining.
    Object.assign(state.directory, { search: null, ranking: null });
    // An application in the reply means that the player has asked to join and still waits for a
    // decision.
    return application
      ? runtimeUi("Votre candidature est enregistrée. Un responsable de la guilde pourra l’examiner.")
      : runtimeUi("Gestion de guilde enregistrée.");
  },
};

export const quest: OperationFamily = {
  name: "quest",
  actions: ["quest-contribute", "quest-vote", "quest-resolve"],
  // Contributing and voting need a school and the feature flag. Ending the vote also needs the
  // right to spend the treasury.
  allows(session, action) {
    const { school, features } = schoolState(session);
    if (!school || features.grandProjectsBeta !== true) return false;
    return action !== "quest-resolve" || school.permissions.spendTreasury;
  },
  // Ending the vote settles the choice with the votes cast so far and can't wait for the others,
  // so only this action asks for confirmation.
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
    // Needed for contributions alone, since they take objects from the player's room. A vote or a
    // decision hands nothing over.
    unsynced: () => runtimeUi("Synchronisez votre salle avant de contribuer à la quête."),
    seriesOpen: () => runtimeUi("Terminez votre série personnelle avant de contribuer à la grande quête."),
  },
  waiting: () => runtimeUi("Confirmez votre contribution de quête en attente avant une autre action."),
  interrupted: () => runtimeUi("La contribution attend une confirmation. Réessayez la même opération."),
  settled(session, { action }, { questEvent }) {
    // The event comes from the reply and isn't built here as it is for the counter. A reply
    // without one keeps the earlier event.
    if (questEvent) schoolState(session).event = questEvent;
    // The last text belongs to quest-contribute, the only action left after the two comparisons.
    return action === "quest-vote"
      ? runtimeUi("Votre vote est enregistré pour la quête de l’école.")
      : action === "quest-resolve"
        ? runtimeUi("Le choix collectif est enregistré. Une nouvelle étape attend votre guilde.")
        : runtimeUi("Contribution enregistrée. Les objets sont remis à la quête commune.");
  },
};
