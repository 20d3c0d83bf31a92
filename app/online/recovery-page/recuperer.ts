// The page that a recovery QR code opens: it shows the code and passes it on to Tallyfox.

import { extractRecoveryCode } from "../recovery/recovery-reader.ts";
import { recoveryPageTexts } from "./recovery-page-texts.ts";

const part = <Kind extends HTMLElement>(id: string) => document.getElementById(id) as Kind;

const texts = recoveryPageTexts();
const language = navigator.languages.map((tag) => tag.slice(0, 2)).find((code) => code === "fr" || code in texts);
const spoken = texts[language ?? "fr"];

if (spoken) {
  document.documentElement.lang = language!;
  for (const element of document.querySelectorAll<HTMLElement>("[data-text]"))
    element.textContent = spoken[element.dataset["text"]!]!;
}

const code = extractRecoveryCode(location.href);
part("code").textContent = code;
part<HTMLAnchorElement>("open").href = `./#code=${code}`;
part(code ? "withCode" : "withoutCode").hidden = false;
part("copy").addEventListener("click", async ({ target }) => {
  try {
    await navigator.clipboard.writeText(code);
    (target as HTMLElement).textContent = spoken?.["copied"] ?? "Copié !";
  } catch {
    // Copying failed: the code is selected, so that the player can copy it by hand.
    getSelection()?.selectAllChildren(part("code"));
  }
});
