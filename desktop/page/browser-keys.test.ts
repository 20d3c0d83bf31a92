/*
 * Turns texts such as "Control Shift z" into simulated key events and checks which of them
 * `isBrowserKey` refuses.
 */
import { expect, test, vi } from "vitest";

test("keeps the keys for editing and closing, and blocks those of the browser", async () => {
  // Loading the module registers its listeners at once, so the stub must be in place before the
  // import.
  vi.stubGlobal("addEventListener", vi.fn());
  const { isBrowserKey } = await import("./browser-keys.ts");
  const isRefused = (keys: string) => {
    const names = keys.split(" ");
    const [ctrlKey, metaKey, shiftKey, altKey] = ["Control", "Meta", "Shift", "Alt"].map((name) =>
      names.includes(name),
    );
    return isBrowserKey({ key: names.at(-1), ctrlKey, metaKey, shiftKey, altKey } as KeyboardEvent);
  };
  const kept = ["a", "Escape", "Control c", "Control +", "Control Shift z", "Control Alt e", "Alt F4", "Meta q"];
  const refused = ["F5", "F12", "Control r", "Control Shift I", "Shift Escape", "Meta Shift q"];
  expect([...kept, ...refused].filter(isRefused)).toEqual(refused);
});
