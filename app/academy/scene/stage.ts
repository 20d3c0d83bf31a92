// The canvas and its renderer, reused by one view after the other.
import { ACESFilmicToneMapping, Color, type Light, PCFShadowMap, Scene, WebGLRenderer } from "three";
import { clayMaterial } from "../models/clay-material.ts";
import { anchorsIn, createCamera, cutWalls, fitCamera, placeCamera } from "./camera.ts";
import { createCounterWorld } from "./counter-world.ts";
import { createFrames } from "./frames.ts";
import { listenTo } from "./input.ts";
import { createLights } from "./lights.ts";
import { createMarks } from "./marks.ts";
import { advance, createMoment, type Moment, reactionTo } from "./moment.ts";
import type { Act } from "./people.ts";
import { release } from "./release.ts";
import { floorAt, modelAt, targetOf } from "./sight.ts";
import type { Camera, Celebration, StageInfo, View, ViewEvents } from "./view.ts";
import { createWorld, type World } from "./world.ts";

/**
 * Enter comes first, then refresh and celebrate as often as needed, then leave. After leave the
 * stage can be entered again; after close it is finished. Refresh needs an entered view.
 */
export interface Stage {
  /** Adds the canvas to the view's host and draws the view. */
  enter: (view: View, events: ViewEvents) => void;
  /** Call after a change of the view. */
  refresh: () => void;
  /** Returns false when the canvas is not visible. */
  celebrate: (celebration: Celebration) => boolean;
  describe: () => StageInfo;
  /** Whether the WebGL context is lost. */
  isLost: () => boolean;
  /** Removes the canvas from the page, ready for another view. */
  leave: () => void;
  /** Frees all resources. */
  close: () => void;
}

/** Below this page width in pixels, the scene is drawn with a lower resolution and frame rate. */
const NARROW = 700;

/** Speed of the camera's exponential approach to its target, per second: 97 % of the way in a third of a second. */
const GLIDE = 11;

export function createStage(): Stage {
  // Measured once, so a reused stage keeps its resolution and frame rate even if the window is
  // resized later.
  const narrow = innerWidth < NARROW;
  // The alpha channel lets the page show through in interactive views, which have no background.
  const renderer = new WebGLRenderer({ antialias: true, alpha: true, powerPreference: "low-power" });
  renderer.setPixelRatio(Math.min(devicePixelRatio, narrow ? 1.5 : 2));
  renderer.shadowMap.enabled = true;
  renderer.shadowMap.type = PCFShadowMap;
  renderer.toneMapping = ACESFilmicToneMapping;
  renderer.toneMappingExposure = 1.15;
  const canvas = renderer.domElement;
  canvas.tabIndex = 0;
  canvas.role = "img";
  canvas.style.cssText = "display: block; width: 100%; height: 100%";

  const camera = createCamera();
  const scene = new Scene();
  // Both worlds are built once and kept for the stage's life, but only the current one is part of
  // the scene.
  const worlds = { room: createWorld(), counter: createCounterWorld() };
  let world: World = worlds.room;
  const marks = createMarks(scene);
  let lights: Light[] = [];
  // The interactive setting for which the lights were made. Null makes the first enter create
  // them.
  let lit: boolean | null = null;

  let view: View | null = null;
  let events: ViewEvents | null = null;
  let moment: Moment | null = null;
  /** The current camera, which moves towards the camera of the view. */
  let shown: Camera = { quarter: 0, zoom: 1 };
  let gliding = false;
  let onScreen = true;
  let time = 0;
  let frameCount = 0;

  const stillness = matchMedia("(prefers-reduced-motion: reduce)");
  const isSeen = () => view !== null && !document.hidden && onScreen && view.host.isConnected;
  const isStill = () => stillness.matches || view!.still;

  function endMoment(): void {
    if (moment) release(moment.model);
    moment = null;
  }

  /** Returns whether the camera is still moving. */
  function aim(seconds: number): boolean {
    const { quarter, zoom } = view!.camera;
    // Takes the shorter way round, from -2 to 2 quarters: from 0 to 3 the turn is -1, not 3.
    const turn = ((((quarter - shown.quarter + 2) % 4) + 4) % 4) - 2;
    // Depends on the elapsed time, so the glide lasts equally long at every frame rate. With 0
    // seconds the share is 0 and a gliding camera stays put.
    const share = isStill() ? 1 : 1 - Math.exp(-GLIDE * seconds);
    // Below this distance the camera jumps exactly onto its target. Otherwise it would approach
    // for ever and keep frames running, and a turn past 0 would stay negative.
    const gliding = Math.abs(turn) + Math.abs(zoom - shown.zoom) > 0.002 && share < 1;
    shown = gliding
      ? { quarter: shown.quarter + turn * share, zoom: shown.zoom + (zoom - shown.zoom) * share }
      : { quarter, zoom };
    placeCamera(camera, shown);
    // Must follow placeCamera, because the walls are cut for the camera's new position.
    cutWalls(camera, world.walls);
    return gliding;
  }

  function act(seconds: number): Act | null {
    if (!moment) return null;
    const progress = advance(moment, seconds);
    // Read before the moment may end below, since endMoment releases its model and clears the
    // variable.
    const reaction = reactionTo(moment);
    const { actors } = moment;
    if (progress === 1) endMoment();
    return progress < 1 ? { reaction, progress, actors } : null;
  }

  // Draws one frame and returns whether something still moves. A still scene without people
  // therefore needs no further frames until something asks for one.
  function show(seconds: number): boolean {
    if (!isSeen()) return false;
    time += seconds;
    // Kept from before aim, so the pins are reported only in frames in which the camera really
    // moved.
    const { quarter, zoom } = shown;
    gliding = aim(seconds);
    world.live({ time, seconds, still: isStill(), act: act(seconds) });
    renderer.render(scene, camera);
    frameCount++;
    if (view!.interactive && (shown.quarter !== quarter || shown.zoom !== zoom)) events!.anchors(anchorsIn(camera));
    return !isStill() && (gliding || moment !== null || world.people.length > 0);
  }

  // Shortest time between frames in seconds. A gliding camera is not held back, while people and
  // celebrations get 30 or 45 frames a second.
  const pace = () => (gliding ? 0 : narrow ? 1 / 30 : 1 / 45);
  const frames = createFrames(pace, show);

  // A hidden view stops drawing and gives up its celebration instead of continuing it later.
  function resume(): void {
    if (isSeen()) frames.ask();
    else {
      frames.stop();
      endMoment();
    }
  }

  function showAll(): void {
    const { interactive } = view!;
    fitCamera(camera, canvas.width / canvas.height, interactive ? world.extent : null);
    if (interactive) events!.anchors(anchorsIn(camera));
  }

  /** Draws at once, because resizing clears the canvas. */
  function resize(): void {
    const { host } = view!;
    // The detached event makes the controller destroy the view, which leaves this stage and clears
    // view. Nothing below may run after that.
    if (!host.isConnected) {
      events!.detached();
      return;
    }
    const width = Math.max(1, host.clientWidth);
    // A host without a height gets 65 % of its width: 800 wide becomes 520 high. The last argument
    // leaves the canvas's CSS size alone, so it still fills the host.
    renderer.setSize(width, Math.max(1, host.clientHeight || 0.65 * width), false);
    showAll();
    show(0);
  }

  // The observer can still report after leave, when there is no view.
  const size = new ResizeObserver(() => view && resize());
  const visibility = new IntersectionObserver((entries) => {
    onScreen = entries.some(({ isIntersecting }) => isIntersecting);
    resume();
  });
  // Passed as the listener options for its signal, so one abort in close removes both listeners.
  const closing = new AbortController();
  document.addEventListener("visibilitychange", resume, closing);
  stillness.addEventListener("change", resume, closing);
  canvas.addEventListener("webglcontextlost", (event) => {
    // Without this the browser would not restore the context. The event may also come while no
    // view is entered, hence the optional call below.
    event.preventDefault();
    events?.lost();
  });
  // Registered once for the canvas's whole life, so it takes functions that look up the current
  // view and events, not the values.
  listenTo(canvas, {
    view: () => view!,
    events: () => events!,
    floorPoint: (point) => floorAt(canvas, camera, point),
    pick(point) {
      const people = world.people.map(({ group }) => group);
      const found = modelAt(canvas, camera, point, [...Object.values(world.stations), ...people]);
      if (!found) return null;
      // The ids are stored on the outermost group, which is why modelAt returns the listed model
      // and not the mesh that was hit.
      const { stationId, apprenticeId } = found.userData;
      return stationId ? { kind: "station", id: stationId } : { kind: "apprentice", id: apprenticeId };
    },
  });

  const stage: Stage = {
    enter(next, nextEvents) {
      const { interactive, theme, host, label } = next;
      // Lights depend only on the interactive setting here, so consecutive views of the same kind
      // share them.
      if (lit !== interactive) {
        for (const light of lights) light.removeFromParent().dispose();
        lights = createLights(interactive, narrow);
        scene.add(...lights);
        lit = interactive;
      }
      [view, events] = [next, nextEvents];
      world.group.removeFromParent();
      world = next.counter ? worlds.counter : worlds.room;
      scene.add(world.group);
      scene.background = interactive ? null : new Color(theme === "light" ? 0xe8e4dc : 0x172638);
      // Starts at the new view's camera, so it does not glide over from the previous view.
      shown = { ...next.camera };
      canvas.style.touchAction = "pan-y";
      onScreen = true;
      canvas.ariaLabel = label;
      // The canvas must be in the host before resize, which reads the host's size, and the world
      // must be updated before the camera is fitted to its extent.
      host.append(canvas);
      world.update(next);
      marks.update(next, world);
      aim(0);
      resize();
      size.observe(host);
      visibility.observe(host);
      resume();
    },
    refresh() {
      world.update(view!);
      marks.update(view!, world);
      // While placing, a finger's drag must reach the canvas; otherwise it may scroll the page
      // vertically.
      canvas.style.touchAction = view!.placing ? "none" : "pan-y";
      showAll();
      resume();
    },
    celebrate(celebration) {
      // Returning false keeps the controller from recording the celebration as played.
      if (!isSeen() || isStill()) return false;
      // Only one celebration runs at a time, and a new one replaces it.
      endMoment();
      moment = createMoment(celebration);
      scene.add(moment.model);
      frames.ask();
      return true;
    },
    describe() {
      const target = (id: string, model: Parameters<typeof targetOf>[3]) => targetOf(canvas, camera, id, model);
      return {
        frameCount,
        drawCalls: renderer.info.render.calls,
        triangles: renderer.info.render.triangles,
        geometries: renderer.info.memory.geometries,
        pickTargets: Object.entries(world.stations).map(([id, model]) => target(id, model)),
        apprenticePickTargets: world.people.map(({ walker, group }) => target(walker.id, group)),
        apprenticeStates: world.people.map(({ walker: { id, position, path, activity } }) => ({
          id,
          ...position,
          walking: path.length > 0,
          activity: activity?.id ?? "",
        })),
      };
    },
    isLost: () => renderer.getContext().isContextLost(),
    // May run twice for the same view, because close calls it again after a stage was put to rest.
    leave() {
      frames.stop();
      endMoment();
      size.disconnect();
      visibility.disconnect();
      canvas.remove();
      [view, events] = [null, null];
    },
    close() {
      stage.leave();
      closing.abort();
      for (const light of lights) light.dispose();
      // The world that is not in the scene would be missed by releasing the scene alone.
      for (const { group } of Object.values(worlds)) release(group);
      release(scene);
      clayMaterial().dispose();
      renderer.dispose();
      // Gives the context back at once instead of at garbage collection, since browsers limit how
      // many may exist.
      renderer.forceContextLoss();
    },
  };
  return stage;
}
