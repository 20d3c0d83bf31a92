// Printed reports, the state of the classroom's equipment, and the problem report sent to support.

import { APP_ROOM_SERVER_STATUS, APP_VERSION } from "../device.ts";
import { live } from "../game-state.ts";
import { getUiLanguage } from "../language/localisation.ts";
import { runtimeUi } from "../language/runtime-texts.ts";
import { typeset } from "../language/typeset.ts";
import { page } from "../page.ts";
import { DEFAULT_NAMES } from "../record/saved-data.ts";
import type { SavedData } from "../record/saved-data-types.ts";
import { loadData } from "../record/storage.ts";
import { SUPPORT_EMAIL } from "../sharing/addresses.ts";
import { copyToClipboard, downloadTextFile, followLink } from "../sharing/sharing.ts";
import { html, type Markup, trusted } from "./markup.ts";
import { showMessage } from "./modal.ts";
import { canAnswerAloud } from "./voice.ts";

/** Tallyfox's mark of five strokes, printed on every sheet. */
const STROKES = `url("data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 80 28'%3E%3Cpath d='M7 5V23M22 5V23M37 5V23M52 5V23M77 4L63 24' stroke='%23d67f00' stroke-width='4.5' stroke-linecap='round'/%3E%3C/svg%3E")`;

// The printed page uses neither the page's colours nor its dark theme.
const PRINT_STYLE = trusted(`<style>
@font-face { font-family: Lexend; src: url("assets/fonts/lexend.woff2") format("woff2"); font-weight: 100 900; }
@page { margin: 14mm; }
body { max-width: 190mm; margin: 0 auto; font: 13px/1.5 Lexend, "Segoe UI", system-ui, sans-serif; color: #13203b; }
body::before { content: ""; display: block; width: 60px; height: 21px; margin-bottom: 16px; background: ${STROKES}; print-color-adjust: exact; }
h1, h2, h3 { margin: 0 0 6px; line-height: 1.2; letter-spacing: -0.01em; break-after: avoid; }
h1 { font-size: 26px; }
h2 { margin-top: 26px; font-size: 17px; }
h3 { font-size: 14px; }
.meta { color: #55637e; }
:is(h1, h2, h3) + .meta { break-after: avoid; }
.grid { display: grid; grid-template-columns: 1fr 1fr; gap: 12px; margin-block: 16px; }
.card { padding: 12px 16px; border: 1px solid #d3deee; border-radius: 12px; break-inside: avoid; }
.card > :is(h2, h3) { margin-top: 0; }
table { width: 100%; border-collapse: collapse; font-variant-numeric: tabular-nums; }
th, td { padding: 2px 10px 2px 0; border-bottom: 1px solid #d3deee; line-height: 1.35; text-align: start; }
th { border-bottom: 2px solid #13203b; font-weight: 600; }
tr { break-inside: avoid; }
ul, ol { padding-inline-start: 20px; }
</style>`);

/** Prints a report. If the browser cannot print, the report is saved as a file, the user is told, and the result is false. */
export async function printHtmlDocument(title: string, body: Markup): Promise<boolean> {
  const text = html`<!doctype html><html lang="${getUiLanguage()}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>${PRINT_STYLE}</head><body>${trusted(typeset(body.markup))}</body></html>`;
  if (await printInFrame(title, text.markup)) return true;
  showMessage(
    saveAsFile(title, text.markup)
      ? runtimeUi("Ce navigateur n’imprime pas d’ici. Le document est dans les téléchargements, prêt à être imprimé.")
      : `⚠️ ${runtimeUi("Le document n’a pas pu être imprimé.")}`,
  );
  return false;
}

let sheet: HTMLIFrameElement | undefined;
let pageTitle = "";

/** Browsers open the print dialog at once or after a moment. Some cannot print a frame and report nothing. */
const BOX_MS = 5000;

/** A frame is used, because browsers only allow a new window right after a click, and the desktop application has none. */
async function printInFrame(title: string, text: string): Promise<boolean> {
  const frame = document.createElement("iframe");
  frame.ariaHidden = "true";
  // Firefox only prints a frame that has a place on the page.
  frame.style.cssText = "position: fixed; inline-size: 0; block-size: 0; border: 0; visibility: hidden";
  frame.srcdoc = text;
  const loaded = new Promise((resolve) => {
    frame.onload = resolve;
  });
  document.body.append(frame);
  await loaded;
  // A phone still reads the frame after `print` has returned, so it is only removed by the next report.
  sheet?.remove();
  sheet = frame;
  const view = frame.contentWindow!;
  const opened = new Promise<boolean>((resolve) => {
    // Some browsers send the event to the page instead of the frame.
    for (const place of [view, window]) place.addEventListener("beforeprint", () => resolve(true), { once: true });
  });
  await view.document.fonts.ready;
  // During its load event, a frame would be printed later, and `print` would return before.
  await new Promise((resolve) => setTimeout(resolve));
  // Browsers name the saved file after the page that contains the frame.
  pageTitle ||= document.title;
  document.title = title;
  try {
    view.print();
    return await Promise.race([opened, new Promise<false>((resolve) => setTimeout(resolve, BOX_MS, false))]);
  } catch {
    return false;
  } finally {
    document.title = pageTitle;
  }
}

function saveAsFile(title: string, text: string): boolean {
  try {
    downloadTextFile(`${fileNameOf(title)}.html`, text, "text/html;charset=utf-8");
    return true;
  } catch {
    return false;
  }
}

export const fileNameOf = (title: string): string =>
  title
    .normalize("NFD")
    .replace(/[\u0300-\u036f]/g, "")
    .replace(/[^\w\-. ]+/g, "_")
    .slice(0, 80) || "rapport";

interface SystemStatusItem {
  label: string;
  value: string;
  ok: boolean;
}

export function getSystemStatusItems({ settings, profile }: SavedData = loadData()): SystemStatusItem[] {
  const served = APP_ROOM_SERVER_STATUS === "ready";
  const hears = canAnswerAloud();
  return [
    {
      label: runtimeUi("Serveur local"),
      value: served ? runtimeUi("Prêt") : runtimeUi("Indisponible"),
      ok: served,
    },
    {
      label: runtimeUi("Micro / voix"),
      value: runtimeUi(hears ? "Disponible" : "Non disponible"),
      ok: hears,
    },
    {
      label: runtimeUi("Mode préféré"),
      value: settings.preferredMode === "classroom" ? runtimeUi("Classe connectée") : runtimeUi("Individuel"),
      ok: true,
    },
    {
      label: runtimeUi("Code salle"),
      value: profile.roomCode || runtimeUi("Non renseigné"),
      ok: Boolean(profile.roomCode),
    },
    {
      label: runtimeUi("URL hôte"),
      value: profile.hostUrl || runtimeUi("Non renseignée"),
      ok: Boolean(profile.hostUrl),
    },
  ];
}

/** Stores the last error for the problem report. */
export function setLastAppIssue(message: unknown): void {
  live.lastAppIssue = String(message ?? "").trim();
}

export function getAppSupportInfo({ profile, stats, badges }: SavedData = loadData()): string {
  const name = profile.studentName === DEFAULT_NAMES.studentName ? "" : profile.studentName;
  return [
    `Tallyfox ${APP_VERSION}`,
    runtimeUi("Élève : {v0}", { v0: name || runtimeUi("Joueur") }),
    runtimeUi("Classe : {v0}", { v0: profile.className || runtimeUi("Classe libre") }),
    runtimeUi("Salle : {v0}", { v0: profile.roomName || runtimeUi("Salle A") }),
    runtimeUi("Équipe : {v0}", { v0: profile.teamName || runtimeUi("Équipe 1") }),
    runtimeUi("XP totale : {xp}", { xp: stats.xp || 0 }),
    runtimeUi("Badges : {count}", { count: badges.length }),
    runtimeUi("Plateforme : {agent}", { agent: navigator.userAgent }),
  ].join("\n");
}

export async function copierInfosSupport(): Promise<void> {
  const info = getAppSupportInfo();
  if (await copyToClipboard(info)) {
    page.menuParametres?.({ notice: runtimeUi("📋 Informations de support copiées dans le presse-papiers.") });
  } else {
    showMessage(runtimeUi("Copie les informations ci-dessous :"), info);
  }
}

/** Copies a problem report and opens an e-mail to support that contains it. */
export async function signalerProbleme(): Promise<void> {
  const data = loadData();
  const report = runtimeUi("{v0}\nDernier incident : {v1}\n{v2}", {
    v0: getAppSupportInfo(data),
    v1: live.lastAppIssue || runtimeUi("aucun incident enregistré"),
    v2: getSystemStatusItems(data)
      .map(({ label, value }) => `${label}: ${value}`)
      .join("\n"),
  });
  const copied = await copyToClipboard(report);
  const subject = runtimeUi("Signalement de problème — Tallyfox ") + APP_VERSION;
  const letter = runtimeUi(
    "Bonjour,\n\nJe rencontre le problème suivant :\n[Décris ton problème ici]\n\n--- Infos techniques (collées automatiquement) ---\n",
  );
  followLink(
    `mailto:${SUPPORT_EMAIL}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(letter + report)}`,
  );
  page.menuParametres?.({
    notice: copied
      ? runtimeUi("📨 Rapport copié + mail ouvert. Si le mail ne s’ouvre pas, colle le rapport dans un mail à ") +
        SUPPORT_EMAIL
      : runtimeUi("📨 Mail ouvert vers ") +
        SUPPORT_EMAIL +
        runtimeUi(". Si le mail ne s’ouvre pas, écris à ") +
        SUPPORT_EMAIL,
  });
}
