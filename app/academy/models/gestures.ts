// The animation of an apprentice. Angles are in radians; a negative rotation about x lifts an arm forwards.
import type { Object3D } from "three";

export type Reaction = "install" | "admire" | "celebrate";

export interface Movement {
  walking?: boolean;
  /** Cells per second. */
  speed?: number;
  /** Offset of the animation, so that several apprentices do not move in step. */
  phase?: number;
  reaction?: Reaction | "";
  /** From 0 to 1. */
  reactionProgress?: number;
}

export type Rig = Record<"leftLeg" | "rightLeg" | "leftArm" | "rightArm" | "head" | "body", Object3D>;

const { sin, abs, max, min, PI } = Math;

/** Adds one of four small movements to a standing figure. */
function fidget({ leftArm, rightArm, head, body }: Rig, index: number, swing: number): void {
  const habit = index % 4;
  if (habit === 0) {
    head.rotation.z = 0.045 * swing;
    rightArm.rotation.x -= 0.09 * max(0, swing);
  } else if (habit === 1) head.rotation.x = 0.055 * swing;
  else if (habit === 2) leftArm.rotation.z = 0.055 * swing;
  else {
    body.rotation.z = 0.018 * swing;
    head.rotation.y *= 1.5;
  }
}

function react({ leftArm, rightArm, head, body }: Rig, reaction: Reaction, progress: number): void {
  const pulse = sin(PI * progress);
  const lift = (left: number, right: number) => {
    leftArm.rotation.x = -left * pulse;
    rightArm.rotation.x = -right * pulse;
  };
  if (reaction === "install") {
    lift(0.65, 0.95);
    head.rotation.x = 0.12 * pulse;
    body.rotation.z = 0.035 * sin(3 * PI * progress);
  } else if (reaction === "admire") {
    lift(0.8, 0.5);
    head.rotation.x = -0.13 * pulse;
    head.rotation.z = 0.08 * pulse;
  } else {
    lift(1.8, 1.5);
    body.position.y += 0.045 * sin(2 * PI * progress) ** 2;
  }
}

/** Sets all joints for this moment of the animation. */
export function pose(rig: Rig, index: number, seconds: number, movement: Movement): void {
  const { leftLeg, rightLeg, leftArm, rightArm, head, body } = rig;
  const { walking = false, speed = 1, phase = index * 1.91, reaction, reactionProgress = 0 } = movement;
  const time = seconds % 100_000;
  const cycle = 6.3 * min(max(speed || 1, 0.2), 1.4) * time + phase;
  const swing = walking ? 0.44 * sin(cycle) : 0;

  leftLeg.rotation.x = swing;
  rightLeg.rotation.x = -swing;
  leftArm.rotation.set(walking ? -0.8 * swing : 0.035 * sin(1.2 * time + phase), 0, 0);
  rightArm.rotation.set(walking ? 0.65 * swing - 0.13 : 0.035 * sin(1.4 * time + phase) - 0.18, 0, 0);
  body.position.y = walking ? 0.023 * abs(sin(cycle)) : 0.007 * sin(1.65 * time + phase);
  body.rotation.z = walking ? 0.017 * sin(cycle) : 0;
  head.rotation.set(0, walking ? 0 : 0.09 * sin(0.64 * time + phase), 0);
  if (!walking) fidget(rig, index, sin(time * (0.65 + 0.11 * (index % 3)) + phase));
  if (reaction) react(rig, reaction, min(max(reactionProgress, 0), 1));
}
