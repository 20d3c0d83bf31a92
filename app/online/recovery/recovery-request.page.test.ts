import { afterEach, expect, test, vi } from "vitest";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { OWN_CODE, recoverAccountRequest } from "./recovery-request.ts";

afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
});

test.each([
  ["a child’s profile", { age: "8" }, {}, "Ton profil dit que tu as 8 ans. Si ce n’est plus vrai, corrige-le."],
  ["a parent", {}, { parentBlockOnline: true }, "Demande à tes parents de réactiver le mode en ligne"],
  ["a mistyped code alone", {}, { offlineMode: true }, "Code invalide"],
])("who cannot get his account back reads that it is for %s", async (_, profile, settings, said) => {
  vi.spyOn(globalThis, "fetch").mockResolvedValue(
    Response.json({ ok: false, error: "Code invalide" }, { status: 404 }),
  );
  document.body.innerHTML =
    '<main id="app"><input id="recoveryInput" value="abcd2345"><p id="recoveryStatus"></p></main>';
  saveSettings({ rgpdConsent: true, ...settings });
  saveProfile({ studentName: "Tom", ...profile });
  expect(await recoverAccountRequest(OWN_CODE)).toBe(false);
  expect(document.getElementById("recoveryStatus")!.textContent).toContain(said);
});
