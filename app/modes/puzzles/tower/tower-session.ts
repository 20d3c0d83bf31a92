import type { Niveau } from "../../../core/catalogue/tables.ts";
import { playClock } from "../../../core/play-clock.ts";
import type { SpecialModeSession } from "../../session/session.ts";
import { type Climb, TOUR_PARCOURS, type TowerPathId } from "./tower-paths.ts";

export interface TowerSession extends SpecialModeSession, Climb {
  niveau: Niveau;
  parcours: TowerPathId;
  style: "calme" | "normal";
  bestFloors: number;
  /** 0: none. */
  maxQuestions: number;
  /** Practice tries count nowhere. */
  score: number;
  correctes: number;
  erreurs: number;
  questionNum: number;
  startTime: number;
  /** The protected floor was reached, and the storage has not taken it yet. */
  checkpointUnsaved: boolean;
  /** Where a route was already offered. */
  choiceFloors: number[];
  /** An answer was given, and what it was worth is on the screen. */
  validating: boolean;
  retrying: boolean;
  /** What a right answer was worth. The next question comes at once, and is said after it. */
  unheard: string;

  /** The same level and path once more. */
  again: () => unknown;
  won?: boolean;
  endTime?: number;
  submitted?: boolean;
}

export function newTowerSession(
  niveau: Niveau,
  parcours: TowerPathId,
  floors: number,
  again: () => unknown,
): TowerSession {
  const { target, penalty, maxQuestions } = TOUR_PARCOURS[parcours];
  return {
    niveau,
    parcours,
    target,
    penalty,
    maxQuestions,
    again,
    style: parcours === "initiation" ? "calme" : "normal",
    floors,
    checkpointFloor: floors,
    bestFloors: floors,
    score: 0,
    correctes: 0,
    erreurs: 0,
    questionNum: 0,
    startTime: playClock(),
    checkpointUnsaved: false,
    choiceFloors: [],
    route: null,
    validating: false,
    retrying: false,
    unheard: "",
  };
}
