// The team's goals besides beating the boss. They are calculated from the room and do not influence the fight.
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { coopMissionCount as count } from "./coop-session.ts";

export interface CoopMissionPlayer {
  id: string;
  name: string;
  correct: number;
  wrong: number;
  damage: number;
}

/**
 * Calculated anew on each call and never stored here. completed is the number of bits set in mask,
 * because both come from goals.
 */
export interface CoopMissionState {
  players: CoopMissionPlayer[];
  correct: number;
  attempts: number;
  /** Accuracy in per cent, rounded down. */
  accuracy: number;
  phase: 1 | 2 | 3;
  /** In French, like the labels of the goals. */
  phaseLabel: string;
  goals: { label: string; done: boolean }[];
  completed: number;
  /** One bit for each goal. */
  mask: number;
  finished: boolean;
}

/**
 * Names of the three phases for each boss id. An unknown or missing id gets those of the dragon.
 */
const PHASES: Readonly<Record<string, readonly [string, string, string]>> = {
  dragon: ["Faire équipe", "Garder le rythme", "Le dernier effort"],
  tessaly: ["Rassembler les tables", "Relier les produits", "Conclure ensemble"],
  morvique: ["Démarrer l’algorithme", "Compléter la suite", "Terminer le programme"],
  caldrin: ["Trouver l’équilibre", "Rester précis", "Le dernier effort"],
  orbelle: ["Relier les nombres", "Garder le cap", "Conclure ensemble"],
};

/**
 * Used twice: as the right answers needed for the second goal, and as the least number of attempts
 * for the precision goal.
 */
const ENOUGH = 5;

export function getCoopMissionState(room: Partial<CoopRoomView> | null | undefined): CoopMissionState {
  const { bossId = "", hostId, hostName, guestId, guestName, playerStats = {}, status } = room ?? {};
  // Empty seats are skipped and the host comes first. The same id in both seats would give one
  // player, not two.
  const seats = new Map([
    ...(hostId ? [[hostId, hostName] as const] : []),
    ...(guestId ? [[guestId, guestName] as const] : []),
  ]);
  const players = Array.from(seats, ([id, name]): CoopMissionPlayer => {
    const stats = Object.hasOwn(playerStats, id) ? playerStats[id] : undefined;
    return {
      id,
      name: name || "",
      correct: count(stats?.correct),
      wrong: count(stats?.wrong),
      damage: count(stats?.damageDealt),
    };
  });
  const correct = players.reduce((sum, player) => sum + player.correct, 0);
  // The sum starts from the right answers: 7 right and 2 wrong give 9 attempts.
  const attempts = players.reduce((sum, player) => sum + player.wrong, correct);
  const finished = status === "finished";

  const maxHp = count(room?.bossMaxHp);
  // Limited to the maximum, so the progress cannot become negative.
  const hp = Math.min(maxHp, count(room?.bossHp));
  // A maximum of 0 gives 0 instead of a division by zero. Of 200 points, 134 left is 33 % and
  // phase 1, while 133 left is 33.5 %, rounded to 34 and phase 2.
  const progress = maxHp && Math.round(((maxHp - hp) / maxHp) * 100);
  const phase = progress < 34 ? 1 : progress < 67 ? 2 : 3;
  const phases = (Object.hasOwn(PHASES, bossId) && PHASES[bossId]) || PHASES["dragon"]!;

  // The position of a goal is its bit in mask, so reordering changes the mask. The length check is
  // needed because every is true for an empty list. Precision compares the exact ratio, not the
  // rounded accuracy.
  const goals = [
    { label: "Chacun réussit une réponse", done: players.length === 2 && players.every((one) => one.correct > 0) },
    { label: "5 bonnes réponses ensemble", done: correct >= ENOUGH },
    {
      label: "Finir avec 80 % de précision",
      done: finished && attempts >= ENOUGH && correct / attempts >= 0.8,
    },
  ];
  return {
    players,
    correct,
    attempts,
    finished,
    goals,
    phase,
    accuracy: attempts && Math.floor((correct / attempts) * 100),
    phaseLabel: maxHp > 0 && hp === 0 ? "Boss vaincu ensemble" : phases[phase - 1]!,
    completed: goals.filter(({ done }) => done).length,
    mask: goals.reduce((mask, { done }, i) => mask + (done ? 1 << i : 0), 0),
  };
}
