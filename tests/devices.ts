// Simulates several devices in one process. Each has its own storage, clock and copy of the page's modules, which stay with it
// through every `await`.
import { AsyncLocalStorage } from "node:async_hooks";
import { vi } from "vitest";

interface Surroundings {
  localStorage: Storage;
  /** How far the device's clock is ahead, in milliseconds. */
  fast: number;
  events: EventTarget;
}

const surroundings = new AsyncLocalStorage<Surroundings>();
const here = () => surroundings.getStore();

/** Only the stored keys are own properties, as in a browser. */
const emptyStorage = (): Storage =>
  Object.create({
    getItem(this: Record<string, string>, key: string) {
      return this[key] ?? null;
    },
    setItem(this: Record<string, string>, key: string, value: string) {
      this[key] = String(value);
    },
    removeItem(this: Record<string, string>, key: string) {
      delete this[key];
    },
  });

const RealDate = Date;
let passed = 0;

/** Moves the clocks of all devices and of the server forward. Timers do not notice. */
export function passTime(ms: number): void {
  passed += ms;
}

class DeviceDate extends RealDate {
  constructor(...parts: [] | [string | number | Date]) {
    super(...((parts.length ? parts : [DeviceDate.now()]) as [number]));
  }
  static override now(): number {
    return RealDate.now() + passed + (here()?.fast ?? 0);
  }
}

/** Call this once in a test file, before the first device is opened. */
export function letDevicesIn(): void {
  const stores = new Map<string, PropertyDescriptor>();
  for (const name of ["localStorage"] as const) stores.set(name, { configurable: true, get: () => here()?.[name] });
  for (const [name, store] of stores) Object.defineProperty(globalThis, name, store);
  vi.stubGlobal("Date", DeviceDate);
  vi.stubGlobal("addEventListener", (type: string, listener: EventListener) =>
    here()?.events.addEventListener(type, listener),
  );
  vi.stubGlobal("dispatchEvent", (event: Event) => here()?.events.dispatchEvent(event));
}

/** `load` imports the modules of the device: `() => import("…")`. */
export async function openDevice<Modules extends object>(
  load: () => Promise<Modules>,
  { fast = 0, localStorage = emptyStorage() }: Partial<Surroundings> = {},
) {
  const own: Surroundings = { localStorage, fast, events: new EventTarget() };
  vi.resetModules();
  const modules = await surroundings.run(own, load);
  return {
    ...modules,
    localStorage,
    /** Runs a function on this device. */
    run: <Result>(act: (modules: Modules) => Result): Result => surroundings.run(own, () => act(modules)),
    /** Sets how far the device's clock is ahead, in milliseconds. */
    setClock: (ms: number) => void Object.assign(own, { fast: ms }),
    /** Loads the page again on the same device. */
    reopen: () => openDevice(load, own),
  };
}
