// Starts the actions of the player. All changes of the state begin here.

import { page } from "../../../core/page.ts";
import { newSteps } from "../../../rules/exercise-steps.ts";
import { mayGoOn } from "../session.ts";
import { checkpoint, isKept, newReceipt, tell } from "./keeping.ts";
import type { KeptSession, KeptTypes } from "./kept-game.ts";

/** Shows why the rules refuse an action. If another window has changed the state, that is shown instead. */
export function sayRefusal(session: KeptSession, refusal: string): void {
  if (checkpoint(session) !== "changed") tell(session, refusal, true);
}

/** Returns true when the action is done or its series has begun. */
export function startAction<T extends KeptTypes>(session: KeptSession<T>, action: T["action"]): boolean {
  const { game } = session;
  if (!mayGoOn(session) || game.isHeldBack?.(session) || session.run) return false;
  const { ok, error, questions } = game.canAction(game.stateIn(), action);
  if (!ok) {
    sayRefusal(session, game.errorText(error));
    return false;
  }
  if (questions) return begin(session, action, questions);
  const outcome = actAtOnce(session, action, game.texts().notDone);
  if (outcome) game.showDone(session, action, outcome);
  return outcome !== null;
}

/** Performs and saves an action without exercises. Returns null when it was refused; the message contains the reason. */
export function actAtOnce<T extends KeptTypes>(
  session: KeptSession<T>,
  action: T["action"],
  failure: string,
): T["outcome"] | null {
  const { game } = session;
  if (game.isHeldBack?.(session)) return null;
  game.givesWay?.(session);
  const receiptId = newReceipt(session);
  const before = game.stateIn();
  let outcome: T["outcome"] | undefined;
  const kept = checkpoint(session, {
    run: null,
    act(state) {
      outcome = game.apply(state, action, { receiptId, baseRevision: state.revision });
      return outcome.ok ? outcome.state : undefined;
    },
    also: (data, state) => game.beforeSave?.(data, state, action),
  });
  if (!isKept(session, kept, outcome?.error ? game.errorText(outcome.error) : failure)) return null;
  game.acted?.(session, before, action, receiptId);
  page.syncAccountInBackground?.();
  return outcome!;
}

function begin<T extends KeptTypes>(session: KeptSession<T>, action: T["action"], questions: number): boolean {
  const { game, niveau: level } = session;
  game.givesWay?.(session);
  const { ownerId, revision } = game.stateIn();
  const { type, target } = action;
  const run: T["run"] = {
    schema: 1,
    id: newReceipt(session),
    ownerId,
    baseRevision: revision,
    action: { type, target },
    level,
    ...newSteps(game.makeExercises(level, action, questions), Date.now()),
  };
  if (!isKept(session, checkpoint(session, { run }), game.texts().notBegun)) return false;
  Object.assign(session, { seriesOpen: true, typed: "", result: null });
  tell(session);
  return true;
}
