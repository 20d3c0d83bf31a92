// The player's moves in the room. Selecting numbers and operations is not sent to the server and does not redraw the screen.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { ConquestOperation } from "../../rules/conquest/conquest-levels.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import type { ConquestScope } from "../client/conquest-operations.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { conquestAcceptRoom } from "./conquest-follow.ts";
import { conquestApi, conquestErrorMessage, tellInConquest } from "./conquest-requests.ts";
import { type ConquestSession, conquestAccess, conquestIsCurrent } from "./conquest-session.ts";

/**
 * The room is optional in the reply. conquestApi turns a reply without a room into an error, so a
 * sender does not have to check it.
 */
type Send = (serverUrl: string, scope: ConquestScope) => Promise<{ room?: ConquestRoomView }>;

/** The delay of the poll that follows a command, because the partner may have moved. */
const ASK_SOON_MS = 200;

/** Returns true when the server has accepted the command. */
export async function conquestCommand(session: ConquestSession, send: Send): Promise<boolean> {
  const { code, matchId, round, status, me } = session.room;
  // The quota is asked for only in the lobby. Commands of a running match pass without it, so a
  // limit reached meanwhile does not block a move.
  if (!conquestIsCurrent(session) || session.busy || !conquestAccess({ quota: status === "lobby" })) return false;
  // Set before the first wait, so a second press is refused and the follower ignores views that
  // arrive while the command runs.
  session.busy = true;
  session.message = "";
  session.leaveFailed = false;
  // Kept in a variable because the reply may redraw the page: the attribute is then removed from
  // the element that received it.
  const screen = document.querySelector("#app [data-conquest]");
  screen?.setAttribute("aria-busy", "true");
  const scope = { code, matchId, round, calculationVersion: me.calculationVersion };
  try {
    const room = await conquestApi((as) => send(ONLINE_SERVER_URL, { ...scope, ...as }));
    // The player may have left during the request. The reply then belongs to a closed visit and
    // must not be drawn.
    if (!conquestIsCurrent(session)) return false;
    // Cleared here and not only in `finally`, so that the drawing that follows already finds the
    // session free.
    session.busy = false;
    conquestAcceptRoom(session, room, true);
    return true;
  } catch (error) {
    if (!conquestIsCurrent(session)) return false;
    session.busy = false;
    tellInConquest(session, conquestErrorMessage(error as RoomRequestError));
    // A failure does not redraw the screen, so the buttons are brought up to date in place and the
    // player's selection is kept.
    updateConquestCalculationChoices(session);
    return false;
  } finally {
    session.busy = false;
    screen?.removeAttribute("aria-busy");
    // Also asks after a refusal, which may mean that the room has moved on since the view on
    // screen.
    setTimeout(() => void session.follower?.ask(), ASK_SOON_MS);
  }
}

export async function conquestSelectCell(session: ConquestSession, cell: number): Promise<boolean> {
  const { canSelect, legalCells } = session.room.me;
  if (!canSelect || !legalCells.includes(cell)) return false;
  const isChosen = await conquestCommand(session, (url, scope) =>
    RoomClient.selectConquestCell(url, { ...scope, cell }),
  );
  // Waits for the command, because only the redrawn page shows the calculation of the chosen cell.
  if (isChosen) conquestFocusWorkbench();
  return isChosen;
}

/** Moves to the calculation only when it is below the board, where it may be outside the window. */
function conquestFocusWorkbench(): void {
  const workshop = document.querySelector("#app .conquest-work");
  const board = document.querySelector("#app .conquest-board");
  // Allows an overlap of 4 pixels. With the board ending at 600, a calculation starting at 596
  // counts as below it, while one at 595 counts as beside it and nothing moves.
  if (!workshop || !board || workshop.getBoundingClientRect().top < board.getBoundingClientRect().bottom - 4) return;
  // Focus comes without scrolling, so that the next line alone decides how far the page moves.
  workshop.querySelector<HTMLElement>("h2")?.focus({ preventScroll: true });
  workshop.scrollIntoView({ block: "nearest", behavior: "instant" });
}

const mayPick = (session: ConquestSession): boolean =>
  conquestIsCurrent(session) && session.room.me.canStep && !session.busy;

export function conquestSelectToken(session: ConquestSession, token: number): void {
  if (!mayPick(session) || !session.room.me.calculation?.tokens.some(({ id }) => id === token)) return;
  const picked = session.tokenSelection;
  // Order matters, as the first id is the left number. From [4, 7], picking 9 drops the oldest and
  // gives [7, 9]; picking 7 again then gives [9].
  session.tokenSelection = picked.includes(token) ? picked.filter((id) => id !== token) : [...picked.slice(-1), token];
  updateConquestCalculationChoices(session);
}

export function conquestSelectOperation(session: ConquestSession, operation: ConquestOperation): void {
  if (!mayPick(session) || !session.room.me.puzzle?.operations.includes(operation)) return;
  session.operation = operation;
  updateConquestCalculationChoices(session);
}

export async function conquestCombine(session: ConquestSession): Promise<boolean> {
  const [left, right] = session.tokenSelection;
  // Compares with undefined because a token id of 0 is valid. The selection is not cleared here:
  // conquestAcceptRoom empties it when the reply brings another calculation.
  if (!session.room.me.canStep || left === undefined || right === undefined) return false;
  const step = { left, right, operation: session.operation };
  return conquestCommand(session, (url, scope) => RoomClient.stepConquest(url, { ...scope, ...step }));
}

export const tokenLabel = (value: number, order: number): string =>
  order
    ? runtimeUi("Nombre {value}, sélection {number}", { value, number: order })
    : runtimeUi("Nombre {value}", { value });

/** The selected step as text, for example "4 + …". */
export function stepInWords({ room, tokenSelection, operation }: ConquestSession): string {
  // An id that is no longer among the tokens yields no value and is shown as "…", like a number
  // not yet picked.
  const values = tokenSelection.map((id) => room.me.calculation?.tokens.find((token) => token.id === id)?.value);
  return `${values[0] ?? "…"} ${operation} ${values[1] ?? "…"}`;
}

/** Marks the selected numbers and operations on their buttons. */
function updateConquestCalculationChoices(session: ConquestSession): void {
  // Changes the existing buttons instead of drawing them again, so focus stays where the player
  // is.
  const { canStep, calculation } = session.room.me;
  const isClosed = session.busy || !canStep;
  const buttons = (name: string) => document.querySelectorAll<HTMLButtonElement>(`#app [data-conquest-${name}]`);
  for (const button of buttons("token")) {
    const id = Number(button.dataset["conquestToken"]);
    // Gives 0 for a number that is not selected, 1 for the left one and 2 for the right one.
    // tokenLabel takes 0 as not selected.
    const order = session.tokenSelection.indexOf(id) + 1;
    const value = calculation?.tokens.find((token) => token.id === id)?.value;
    button.ariaPressed = String(order > 0);
    button.ariaLabel = tokenLabel(value ?? 0, order);
    button.querySelector("small")!.dataset["drawn"] = order ? String(order) : "";
    button.disabled = isClosed;
  }
  for (const button of buttons("operation")) {
    button.ariaPressed = String(button.dataset["conquestOperation"] === session.operation);
    button.disabled = isClosed;
  }
  // A step needs both numbers, so its button stays closed with one.
  for (const button of buttons("step")) button.disabled = isClosed || session.tokenSelection.length !== 2;
  const words = document.querySelector("#app [data-conquest-sum]");
  if (words) words.textContent = stepInWords(session);
}
