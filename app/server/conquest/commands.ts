// The commands of the members of a room. Each command names the match and the round that its sender has seen.
import { createBoard, getLegalCells } from "../../rules/conquest/board.ts";
import {
  applyStep,
  type ConquestPuzzle,
  checkSolution,
  initialCalculation,
  MAX_STEPS,
} from "../../rules/conquest/calculation.ts";
import { byTeam } from "../../rules/conquest/round.ts";
import { problem } from "../request/problem.ts";
import type { JsonBody } from "../server-context.ts";
import {
  activePlayers,
  bump,
  type ConquestHall,
  type ConquestPlayer,
  type ConquestRoom,
  type ConquestTeamTurn,
  currentActor,
  emptyTurns,
} from "./conquest-room.ts";
import { newMatchId } from "./entering.ts";
import { startRound } from "./timeline.ts";

/**
 * A command changes the room directly and returns nothing. It refuses by throwing a problem, so
 * its checks have to come before its first change.
 */
type Command = (hall: ConquestHall, room: ConquestRoom, player: ConquestPlayer, body: JsonBody) => void;

/**
 * A page that still shows an earlier match or round is refused here, before its command can touch
 * the current board.
 */
function requireScope({ matchId, round }: ConquestRoom, body: JsonBody): void {
  if (body["matchId"] !== matchId || body["round"] !== round)
    throw problem(409, "La manche a changé. Actualise le plateau.");
}

function requireHost({ hostId }: ConquestRoom, { id }: ConquestPlayer): void {
  if (hostId !== id) throw problem(403, "Seul l’hôte peut lancer cette action.");
}

function requireLobby({ status }: ConquestRoom): void {
  if (status !== "lobby") throw problem(409, "La partie a déjà commencé.");
}

const ready: Command = (hall, room, player, body) => {
  requireScope(room, body);
  requireLobby(room);
  if (typeof body["ready"] !== "boolean") throw problem(400, "Indique si tu es prêt.");
  player.ready = body["ready"];
  bump(hall, room);
};

const start: Command = (hall, room, player, body) => {
  requireScope(room, body);
  requireLobby(room);
  requireHost(room, player);
  const players = activePlayers(room);
  // Seats alternate between the camps, so in a full room both camps are full.
  if (players.length < room.capacity) throw problem(409, "Attends que les deux camps soient complets.");
  if (!players.every((one) => one.ready)) throw problem(409, "Chaque joueur doit être prêt.");
  // Every player gets his counters here. The step command relies on them and reads them without a
  // check.
  for (const { id } of players) room.stats.set(id, { total: 0, correct: 0, steps: 0, captures: 0 });
  startRound(hall, room, hall.now());
};

/** Prepares another match: the same players change camps and get a new board. */
const rematch: Command = (hall, room, player, body) => {
  requireScope(room, body);
  requireHost(room, player);
  const { matchId, level, result } = room;
  if (!result) throw problem(409, "Termine d’abord la partie en cours.");
  const players = activePlayers(room);
  if (players.length < room.capacity) throw problem(409, "Tous les joueurs doivent être présents pour la revanche.");
  // For players whose page has not yet received the result of this match and must still save it.
  const teams = Object.fromEntries(players.map(({ id, team }) => [id, team]));
  // Has to be stored before the camps are exchanged and the result is cleared below. Its teams are
  // those of the finished match.
  room.previousMatch = { matchId, level, result, teams };
  // Switches between 0 and 1, in line with the exchange of camps below.
  room.teamOffset = 1 - room.teamOffset;
  for (const one of players) {
    one.team = one.team === "red" ? "blue" : "red";
    // Whoever asks for the rematch counts as ready. The others have to confirm again before the
    // host can start.
    one.ready = one === player;
  }
  // With the new id, late commands for the finished match fail in requireScope.
  room.matchId = newMatchId();
  room.status = "lobby";
  room.round = 0;
  room.board = createBoard(level);
  room.teams = emptyTurns();
  room.scores = byTeam(() => 0);
  room.alignmentBonus = byTeam(() => false);
  room.stats.clear();
  room.roundPlayers = [];
  room.lastRound = null;
  room.result = null;
  bump(hall, room);
};

/**
 * The part of a command that differs between moves. It may assume that the round is running, the
 * player is taking part and his camp has not yet committed.
 */
type Move = (room: ConquestRoom, turn: ConquestTeamTurn, player: ConquestPlayer, body: JsonBody) => void;

/** A command of one camp during a round. */
const move =
  (make: Move): Command =>
  (hall, room, player, body) => {
    if (room.status !== "playing") throw problem(409, "Cette manche n’est plus en cours.");
    requireScope(room, body);
    if (room.away.has(player.id)) throw problem(409, "Tu rejoins ton camp à la prochaine manche.");
    const turn = room.teams[player.team];
    // Partners share one calculation. If both act on version 4, the first move raises it to 5 and
    // the second is refused, because it was made for a state that its sender no longer sees.
    if (body["calculationVersion"] !== turn.calculationVersion)
      throw problem(409, "Le calcul de ton camp a changé. Actualise avant de jouer.");
    if (turn.committed) throw problem(409, "Ton camp a déjà validé cette manche.");
    make(room, turn, player, body);
    // Reached only if make has not thrown, so a refused move leaves the version as it was and the
    // page can try again with it.
    turn.calculationVersion++;
    bump(hall, room);
  };

/**
 * Starts the calculation of a cell from the beginning. The contributors are cleared too, because
 * their steps no longer exist.
 */
function choose(turn: ConquestTeamTurn, cell: number, puzzle: ConquestPuzzle): void {
  turn.selectedCell = cell;
  turn.calculation = initialCalculation(puzzle);
  turn.contributors.clear();
}

/**
 * includes compares strictly, so a missing cell or a text such as "3" is refused as well. The
 * casts check nothing themselves; they are valid only after this line.
 */
const select = move(({ board }, turn, { team }, { cell }) => {
  if (!getLegalCells(board, team).includes(cell as number)) throw problem(400, "Choisis une case voisine disponible.");
  // A cell can be changed freely until the first step. After that, reset has to come first, so
  // that one partner does not wipe out the other's work by choosing another cell.
  if (turn.calculation?.steps.length) throw problem(409, "Efface d’abord le calcul avant de changer de case.");
  choose(turn, cell as number, board[cell as number]!.puzzle!);
});

const chosen = ({ board }: ConquestRoom, { selectedCell, calculation }: ConquestTeamTurn) => {
  if (selectedCell === null || !calculation) throw problem(409, "Choisis d’abord une case à conquérir.");
  return { cell: selectedCell, calculation, puzzle: board[selectedCell]!.puzzle! };
};

const step = move((room, turn, player, { left, right, operation }) => {
  const { calculation, puzzle } = chosen(room, turn);
  // Only steps are taken in turns. Either partner may select, reset or commit.
  if (currentActor(room, player.team) !== player) throw problem(403, "C’est au tour de ton partenaire de calculer.");
  if (calculation.steps.length >= MAX_STEPS) throw problem(409, "Valide le résultat ou efface le calcul.");
  // The outcome is stored only after it has been found valid, so a wrong step changes neither the
  // calculation nor the counters.
  const outcome = applyStep(puzzle, calculation, { left, right, operation });
  if (!outcome.ok) throw problem(400, outcome.error);
  turn.calculation = outcome.calculation;
  turn.contributors.add(player.id);
  room.stats.get(player.id)!.steps++;
});

const reset = move((room, turn) => {
  const { cell, puzzle } = chosen(room, turn);
  choose(turn, cell, puzzle);
});

/**
 * Once committed is set, move refuses every further command of this camp in the round, including
 * reset.
 */
const commit = move((room, turn) => {
  const { calculation, puzzle } = chosen(room, turn);
  if (!checkSolution(puzzle, calculation)) throw problem(400, "Utilise les trois nombres pour atteindre la cible.");
  turn.committed = true;
});

/**
 * In a Map, a name sent by a page finds only these commands. A plain object would also answer to
 * inherited names such as "constructor".
 */
export const COMMANDS: ReadonlyMap<string, Command> = new Map(
  Object.entries({ ready, start, select, step, reset, commit, rematch }),
);
