import type { Niveau } from "../../../core/catalogue/tables.ts";
import { playClock } from "../../../core/play-clock.ts";
import type { SpecialModeSession } from "../../session/session.ts";
import { type Climb, TOUR_PARCOURS, type TowerPathId } from "./tower-paths.ts";

export interface TowerSession extends SpecialModeSession, Climb {
  niveau: Niveau;
  parcours: TowerPathId;
  style: "calme" | "normal";
  bestFloors: number;
  /** 0 means no limit. */
  maxQuestions: number;
  /** Answers for practice are not counted. */
  score: number;
  correctes: number;
  erreurs: number;
  questionNum: number;
  startTime: number;
  /** The protected floor was reached but is not saved yet. */
  checkpointUnsaved: boolean;
  /** The floors where a route was already offered. */
  choiceFloors: number[];
  /** An answer was given, and its feedback is shown. */
  validating: boolean;
  retrying: boolean;
  /** The feedback on a right answer, which is announced together with the next question because that follows at once. */
  unheard: string;

  /** Starts a game with the same level and path. */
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
