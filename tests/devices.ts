// Several devices in one process. Each has its own storage, its own clock and its own copy of the page's modules; what it
// starts keeps them through every wait.
import { AsyncLocalStorage } from "node:async_hooks";
import { vi } from "vitest";

interface Surroundings {
  localStorage: Storage;
  /** Milliseconds by which its clock is fast. */
  fast: number;
  events: EventTarget;
}

const surroundings = new AsyncLocalStorage<Surroundings>();
const here = () => surroundings.getStore();

/** Own keys are what is stored, as in a browser. */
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

/** On all devices, and for everybody else. Nothing that waits for its time notices. */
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

/** Before any device opens, once in a test file. */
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

/** `load` imports what the device runs: `() => import("…")`. */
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
    /** As this device. */
    run: <Result>(act: (modules: Modules) => Result): Result => surroundings.run(own, () => act(modules)),
    /** By so many milliseconds it is fast from now on. */
    setClock: (ms: number) => void Object.assign(own, { fast: ms }),
    /** The page is opened anew. */
    reopen: () => openDevice(load, own),
  };
}
