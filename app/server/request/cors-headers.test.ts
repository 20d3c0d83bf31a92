/*
 * Runs origins that must be accepted and near misses that must not through `isAllowedOrigin`, and
 * compares the wrongly judged ones with an empty list, so a failure names them.
 */
import { expect, test, vi } from "vitest";
import { ONLINE_SERVER_URL, SITE_URL } from "../../core/sharing/addresses.ts";

const known = [
  ...["null", ONLINE_SERVER_URL, SITE_URL, SITE_URL.replace("://", "://www."), "https://calcul.ecole.example"],
  // The page of a teacher's computer, opened by address or by name.
  ...["http://10.0.0.5", "http://172.31.2.9:31845", "http://127.0.0.1:5000", "http://localhost"],
  ...["http://serveur:31845", "http://serveur.local:31845", "http://poste-12.salle.lan"],
];
/**
 * Most differ from an accepted origin in one detail: 172.32 lies just outside the private range of
 * 172.16 to 172.31.
 */
const strange = [
  ...["", "https://elsewhere.example", "https://serveur.local.elsewhere.example", "http://10.0.0.5.elsewhere.example"],
  ...["http://172.32.0.1", "http://11.0.0.1", "http://8.8.8.8", "ftp://serveur", "http://serveur:80.elsewhere.example"],
  ...[ONLINE_SERVER_URL.replace("https", "http"), "http://elsewhere.example/serveur"],
];

test("pages of the site, of the local network and of the operator's list can read answers, others cannot", async () => {
  // The list is read when the module loads, so the variable must be set before the import. The
  // double space and the final slashes must not matter.
  vi.stubEnv("TALLYFOX_PAGES", "https://autre.ecole.example/  https://calcul.ecole.example/");
  vi.resetModules();
  const { isAllowedOrigin } = await import("./cors-headers.ts");
  vi.unstubAllEnvs();
  expect(known.filter((origin) => !isAllowedOrigin(origin))).toEqual([]);
  expect(strange.filter(isAllowedOrigin)).toEqual([]);
});
