// Moves the people of a scene. Each walker has its own seed for random decisions, so a room behaves the same on every
// device.
import { type Activity, type Cell, cellKey, findPath, middleOf, type WalkingPlan } from "./grid.ts";

export interface Walker {
  id: string;
  /** Position in scene coordinates, and direction as an angle. */
  position: Cell;
  heading: number;
  cell: Cell;
  path: Cell[];
  plan: WalkingPlan;
  /** A walker with a post chooses only activities at the post's furniture. */
  onDuty: boolean;
  activity: Activity | null;
  /** Seconds until the next decision. */
  wait: number;
  seed: number;
  phase: number;
  /** Cells per second. */
  speed: number;
}

function draw(walker: Walker): number {
  walker.seed = (walker.seed * 1_664_525 + 1_013_904_223) % 2 ** 32;
  return walker.seed / 2 ** 32;
}

const pick = <Item>(walker: Walker, list: readonly Item[]): Item => list[Math.floor(draw(walker) * list.length)]!;

const destinationOf = ({ path, cell }: Walker): Cell => path.at(-1) ?? cell;

function choose(walker: Walker, walkers: readonly Walker[]): void {
  const { plan, onDuty, cell } = walker;
  const taken = new Set(walkers.filter((other) => other !== walker).map((other) => cellKey(destinationOf(other))));
  const open = plan.activities.filter((activity) => !taken.has(cellKey(activity.cell)));
  const wantsWork = open.length > 0 && (onDuty || draw(walker) < 0.8);
  if (onDuty && !wantsWork) {
    walker.wait = 0.8;
    return;
  }
  walker.activity = wantsWork ? pick(walker, open) : null;
  const destination = walker.activity?.cell ?? pick(walker, plan.free);
  walker.path = findPath(cell, destination, plan.blocked).slice(1);
  walker.wait = 2 + 4 * draw(walker);
}

function turnTo(walker: Walker, { x, z }: Cell, share: number): void {
  const wanted = Math.atan2(x - walker.position.x, z - walker.position.z);
  const turn = wanted - walker.heading;
  walker.heading += Math.atan2(Math.sin(turn), Math.cos(turn)) * Math.min(1, share);
}

/** Advances the walker by this time. Returns whether the walker is walking. */
export function step(walker: Walker, walkers: readonly Walker[], seconds: number): boolean {
  if (walker.path.length === 0) {
    walker.wait -= seconds;
    if (walker.wait <= 0) choose(walker, walkers);
  }
  const next = walker.path[0];
  if (!next) {
    if (walker.activity) turnTo(walker, walker.activity.focus, 6 * seconds);
    return false;
  }
  const { position } = walker;
  const target = middleOf(next);
  const distance = Math.hypot(target.x - position.x, target.z - position.z);
  const stride = Math.min(distance, seconds * walker.speed);
  if (distance > 0) {
    turnTo(walker, target, 9 * seconds);
    position.x += ((target.x - position.x) / distance) * stride;
    position.z += ((target.z - position.z) / distance) * stride;
  }
  if (distance <= stride + 0.01) {
    walker.cell = next;
    walker.path.shift();
  }
  return true;
}

/** Applies a new plan of the floor. A walker on a cell that is now blocked moves to the nearest free one. */
export function replan(walker: Walker, plan: WalkingPlan, here: Cell): void {
  const distance = (cell: Cell) => {
    const middle = middleOf(cell);
    return Math.hypot(middle.x - walker.position.x, middle.z - walker.position.z);
  };
  let cell = here;
  if (plan.blocked.has(cellKey(here))) {
    cell = plan.free.reduce((nearest, free) => (distance(free) < distance(nearest) ? free : nearest));
    walker.position = middleOf(cell);
  }
  Object.assign(walker, { plan, cell, path: [cell], activity: null, wait: 0.4 + walker.phase / 4 });
}
