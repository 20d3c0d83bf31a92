/*
 * Runs a team's trip to a guardian from departure to the challenge or the recall. All three
 * actions share journey.expedition, which holds a single trip or null. Departure computes the
 * terms in check and stores them in perform, so the later challenge pays what was agreed at the
 * start. The challenge pays and clears the trip, while a recall clears it without payment. The
 * time always comes in as an argument.
 */
import { MAX_DATE } from "../../../core/durations.ts";
import { isCount } from "../../../core/record/record-shapes.ts";
import { refusal } from "../action.ts";
import { expeditionPreview, expeditionStatus } from "../journey/expeditions.ts";
import { boss as findBoss } from "../journey/journey-catalogues.ts";
import { total } from "../resources.ts";
import { idsOf, LIMIT } from "../values.ts";
import { type ActionKind, gain } from "./action-kind.ts";
import type { AcademyRoom } from "./room-record.ts";

/**
 * Compares with the guardian as well, so a trip to another guardian doesn't count.
 */
const isUnderway = ({ journey }: AcademyRoom, bossId: string) => journey.expedition?.bossId === bossId;

export const expedition: ActionKind = {
  check(room, action, now) {
    const found = findBoss(action.target);
    if (!found) return;
    const { error, durationMs, route, roles, hintBonus, knowledgeBonus, reward } = expeditionPreview(room, action);
    const description = `Destination de votre équipe : ${found.name.toLowerCase()}. Trois exercices permettront de rapporter les ressources après le trajet choisi.`;
    // Returning here matters for the code below, which takes the route as present.
    if (error) return { error, description };
    // Leaves room for the whole trip, so that readyAt can't pass MAX_DATE, the same bound
    // validExpedition sets for stored trips.
    if (!isCount(now, MAX_DATE - durationMs))
      return { error: "La date de départ est invalide. Vérifiez l’horloge de cet appareil.", description };
    const { knowledge, wood, crystal } = reward;
    return {
      error,
      description: `${description} Récompense après le défi : ${knowledge} savoirs, ${wood} bois et ${crystal} cristaux, bonus de formation compris.`,
      startedAt: now,
      readyAt: now + durationMs,
      durationMs,
      routeId: route!.id,
      roleIds: idsOf(roles),
      hintBonus,
      knowledgeBonus,
      reward,
    };
  },
  perform(room, { target, team }, { receiptId, details }) {
    const { startedAt, readyAt, knowledgeBonus, routeId, roleIds, durationMs, reward } = details;
    // These fields must satisfy validExpedition exactly, including the order of roleIds. The team
    // and reward are copied, so the record doesn't share them with the action or the details.
    room.journey.expedition = {
      id: receiptId,
      bossId: target,
      team: [...team!],
      startedAt: startedAt!,
      readyAt: readyAt!,
      knowledgeBonus: knowledgeBonus!,
      format: 2,
      routeId: routeId!,
      roleIds: roleIds!,
      durationMs: durationMs!,
      reward: total(reward!),
    };
    return `Votre équipe est partie. Destination : ${findBoss(target)!.name.toLowerCase()}. Le trajet continue même si vous fermez l’application.`;
  },
};

export const boss: ActionKind = {
  check(room, { target }, now) {
    const found = findBoss(target);
    if (!found) return;
    // The status describes the trip under way, whichever target was asked for. The isUnderway
    // condition below refuses a different guardian.
    const { reward, ready } = expeditionStatus(room, { now });
    const { knowledge, wood, crystal } = reward;
    return {
      error: refusal(
        [!isUnderway(room, target), "Aucune équipe n’attend ce défi."],
        [!isCount(now, MAX_DATE), "La date est invalide. Vérifiez l’horloge de cet appareil."],
        [!ready, "Votre équipe est encore en route. Vous pouvez continuer les autres activités de la salle."],
      ),
      questions: 3,
      reward,
      description: `${found.name} : résolvez trois énigmes pour ramener ${knowledge} ${knowledge > 1 ? "savoirs" : "savoir"}, ${wood} bois et ${crystal} ${crystal > 1 ? "cristaux" : "cristal"}.`,
    };
  },
  perform(room, { target }, { details }) {
    const { journey } = room;
    gain(room, details.reward);
    // Clearing the trip makes the apprentices available again and keeps the reward from being
    // claimed twice.
    journey.expedition = null;
    journey.expeditionsCompleted = Math.min(journey.expeditionsCompleted + 1, LIMIT);
    return `${findBoss(target)!.name} : défi résolu, les apprentis sont rentrés avec leurs ressources.`;
  },
};

/**
 * There is no condition on time, so a team that has already arrived can be recalled too, which
 * gives up its reward.
 */
export const expeditionCancel: ActionKind = {
  check: (room, { target }) =>
    findBoss(target) && {
      error: isUnderway(room, target) ? "" : "Aucune équipe n’est partie vers ce gardien.",
      description:
        "Rappeler l’équipe sans récompense. Les apprentis redeviennent disponibles et aucune ressource n’est perdue.",
    },
  // Departure has no cost, so there is nothing to refund, and the count of completed expeditions
  // stays as it is.
  perform(room) {
    room.journey.expedition = null;
    return "L’équipe est rentrée dans la salle. Aucune récompense ni ressource dépensée.";
  },
};
