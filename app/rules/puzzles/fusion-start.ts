/*
 * Builds the full state of a new expedition from the rules of its level and difficulty. The order
 * matters: the tiles come first, then the check that a move exists, and the target last.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { type FusionSession, fusionRules } from "./fusion-rules.ts";
import { fusionAddTile, fusionChooseTarget, hasMoveWithinLimit } from "./fusion-targets.ts";

const FIRST_TILES = 10;

/** A new expedition, ready to play. */
export function createFusionSession(
  level: string,
  difficulty: unknown = "decouverte",
  companionId = "starter",
  mode: unknown = "strategie",
): FusionSession {
  // Settles unknown difficulties, so the session stores the difficulty of the rules and not the
  // argument.
  const rules = fusionRules(level, difficulty);
  const id = ExperienceLedger.newId("fusion");
  const session: FusionSession = {
    id,
    _learningProgressId: id,
    niveau: level,
    difficulty: rules.difficulty,
    companionId,
    rules,
    style: "calme",
    mode: mode === "entrainement" ? "entrainement" : "strategie",
    board: Array(16).fill(null),
    preparedTiles: Array(16).fill(false),
    movesLeft: rules.moves,
    lives: rules.lives,
    phase: 0,
    phaseHits: 0,
    hits: 0,
    phaseChoice: false,
    combo: 0,
    bestStreak: 0,
    correctes: 0,
    answeredCount: 0,
    errors: 0,
    score: 0,
    selected: [],
    operation: "+",
    target: 0,
    powers: { clear: 1, replace: 1, shield: 0 },
    shielded: false,
    assisted: false,
    targetAssisted: false,
    message: runtimeUi("Choisissez deux tuiles. Vous pouvez les prendre n’importe où dans la grille."),
  };
  for (let tile = 0; tile < FIRST_TILES; tile++) fusionAddTile(session);
  // Guarantees a first move. 2 and 3 suit each level, since all allow addition and 5 is below the
  // lowest target cap, 10.
  if (!hasMoveWithinLimit(session)) {
    const occupied = [...session.board.keys()].filter((cell) => session.board[cell] !== null);
    session.board[occupied[0]!] = 2;
    session.board[occupied[1]!] = 3;
  }
  // Replaces the provisional 0. Choosing earlier could leave a target based on tiles that were
  // since overwritten.
  fusionChooseTarget(session);
  return session;
}
