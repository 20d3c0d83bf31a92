/*
 * Checks how texts, reports and links leave the application: by clipboard, share page, mail,
 * printer, file or browser. `window.open` and the clipboard are mocked, and a click listener holds
 * back links and keeps them in `followed`, so tests can read where they would have led. What the
 * player is told is read from the open dialog. Copying works unless a test makes it fail.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../screen/page-listeners.ts";
import { page } from "../page.ts";
import { loadData, saveData } from "../record/storage.ts";
import { html } from "../screen/markup.ts";
import { showMessage } from "../screen/modal.ts";
import {
  copierInfosSupport,
  fileNameOf,
  getAppSupportInfo,
  printHtmlDocument,
  signalerProbleme,
} from "../screen/report.ts";
import { SUPPORT_EMAIL } from "./addresses.ts";
import { copyToClipboard, ouvrirLienExterne, partagerSurReseau, shareOrCopy } from "./sharing.ts";
import "../language/saved-language.ts";

let followed: HTMLAnchorElement[];
/**
 * Listens on the window in the capture phase, ahead of handlers on the elements. Clicks on
 * anything but a link pass through, so dialog buttons still work. The link itself is kept, because
 * `followLink` removes it from the page right after the click.
 */
const hold = (event: MouseEvent) => {
  if (!(event.target instanceof HTMLAnchorElement)) return;
  event.preventDefault();
  followed.push(event.target);
};
const open = vi.fn<typeof window.open>(() => null);
const settings = vi.fn();

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = "";
  followed = [];
  window.addEventListener("click", hold, true);
  vi.spyOn(window, "open").mockImplementation(open);
  vi.spyOn(navigator.clipboard, "writeText").mockResolvedValue();
  page.menuParametres = settings;
});
afterEach(() => {
  window.removeEventListener("click", hold, true);
  // Closes a dialog left open, as `message` reads the first one in the page.
  document.querySelector<HTMLElement>("dialog button")?.click();
  vi.restoreAllMocks();
  // `open` and `settings` are made once for all tests. Without clearing, `toHaveBeenCalledOnce`
  // would count calls of earlier tests too.
  vi.clearAllMocks();
});
/**
 * Both ways have to fail, because `copyToClipboard` turns to `execCommand` when the clipboard API
 * refuses.
 */
const noClipboard = () => {
  vi.mocked(navigator.clipboard.writeText).mockRejectedValue(new Error("refused"));
  vi.spyOn(document, "execCommand").mockReturnValue(false);
};
const message = () => document.querySelector("dialog")?.textContent ?? "";

test("copying reports success only when it worked; otherwise the text is shown to be copied by hand", async () => {
  // A missing text is copied as an empty one and counts as success.
  expect(await copyToClipboard(undefined)).toBe(true);
  expect(navigator.clipboard.writeText).toHaveBeenCalledWith("");
  await copierInfosSupport();
  expect(settings).toHaveBeenCalledOnce();

  noClipboard();
  expect(await copyToClipboard("x")).toBe(false);
  expect(await shareOrCopy("x")).toBe(false);
  // Neither function reports a failure on the screen. Their `false` leaves that to the caller.
  expect(message()).toBe("");
  await copierInfosSupport();
  const field = document.querySelector<HTMLTextAreaElement>("dialog textarea")!;
  // The first line is skipped. The others show the values of a player without stored data.
  expect(field.value.split("\n").slice(1, 7)).toEqual([
    "Élève : Joueur",
    "Classe : Classe libre",
    "Salle : Salle A",
    "Équipe : Équipe 1",
    "XP totale : 0",
    "Badges : 0",
  ]);
  expect([field.readOnly, document.activeElement, field.selectionEnd]).toEqual([true, field, field.value.length]);
  // Still the one call from the successful copy: after a failure the text is shown instead of the
  // settings.
  expect(settings).toHaveBeenCalledOnce();
});

test("on plain HTTP, copying also works inside a dialog", async () => {
  vi.mocked(navigator.clipboard.writeText).mockRejectedValue(new Error("refused"));
  showMessage("Ton code");
  let copied = "";
  // Reads the focused element at the moment of copying. The helper field must be inside the dialog
  // to get there: behind it, the focus would stay on the button and the value would not be AB12.
  vi.spyOn(document, "execCommand").mockImplementation(() => {
    copied = (document.activeElement as HTMLTextAreaElement).value;
    return true;
  });
  await copyToClipboard("AB12");
  // The helper field is gone and the button has its focus back.
  expect([copied, document.activeElement?.tagName]).toEqual(["AB12", "BUTTON"]);
});

test("for a network that accepts no text, its page opens and the player is told to paste", async () => {
  const data = loadData();
  data.settings.lang = "en";
  saveData(data);
  expect(await partagerSurReseau("https://share.example/?u=1", "182 pts <b>", "Facebook")).toBe(true);
  expect(open.mock.calls[0]![0]).toBe("https://share.example/?u=1");
  expect(message()).toMatch(/Go to the Facebook window .* Facebook no longer/s);
  // The first message must go, or `message` would read it again below.
  document.querySelector<HTMLElement>("dialog button")!.click();
  noClipboard();
  expect(await partagerSurReseau("https://share.example/", "182 pts <b>", "LinkedIn")).toBe(false);
  // The `<b>` appears as plain text: a score text is never taken for markup.
  expect(message()).toMatch(/Could not copy.*LinkedIn post:\n\n182 pts <b>\n/s);
});

test("the report is sent by mail and clipboard, with the state of the room and only real incidents", async () => {
  await signalerProbleme();
  // The report is taken from the clipboard call, then looked for in the decoded mail link, so both
  // ways must carry the same text.
  const [report] = vi.mocked(navigator.clipboard.writeText).mock.calls[0]!;
  const mail = decodeURIComponent(followed[0]!.href);
  expect(mail).toMatch(new RegExp(`^mailto:${SUPPORT_EMAIL}\\?subject=Signalement`));
  expect(mail).toContain(report);
  expect(report).toContain(getAppSupportInfo());
  expect(report).toContain("Dernier incident : aucun incident enregistré\nServeur local: Prêt\n");
  expect(report).toMatch(/Code salle: Non renseigné\nURL hôte: Non renseignée$/);
  expect(settings.mock.calls[0]![0].notice).toContain(`colle le rapport dans un mail à ${SUPPORT_EMAIL}`);
});

test("a report is printed with its own title; if the browser cannot print, it is saved as a file", async () => {
  const printed: string[] = [];
  let isAble = true;
  // Prepares each print frame as soon as it has loaded. The `load` event does not bubble, so the
  // listener below has to use the capture phase.
  const onFrame = ({ target }: Event) => {
    const view = (target as HTMLIFrameElement).contentWindow!;
    if (!isAble) Object.assign(view, { print: undefined });
    // Notes the title of the outer page at the moment of printing, when it must be that of the
    // report. Later it is compared with `own`, to see that it was put back.
    view.addEventListener("beforeprint", () => printed.push(`${document.title}: ${view.document.body.innerText}`));
  };
  document.addEventListener("load", onFrame, true);
  const own = document.title;
  const sheet = () => printHtmlDocument("Bilan <1> : Période", html`<p>${"<b>"}</p>`);
  expect([await sheet(), await sheet()]).toEqual([true, true]);
  expect(printed).toEqual(Array(2).fill("Bilan <1> : Période: <b>"));
  // After two prints one frame is left, not two.
  expect([document.title, document.querySelectorAll("iframe").length, message()]).toEqual([own, 1, ""]);

  isAble = false;
  // Only watches: the real address is still made, and the file can be read from the recorded call.
  const made = vi.spyOn(URL, "createObjectURL");
  expect(await sheet()).toBe(false);
  document.removeEventListener("load", onFrame, true);
  expect([document.title, message()]).toEqual([own, expect.stringContaining("téléchargements")]);
  // The characters `<`, `>` and `:` each become `_`, and the accent is dropped.
  expect(followed[0]!.download).toBe("Bilan _1_ _ Periode.html");
  const text = await (made.mock.calls[0]![0] as Blob).text();
  expect(text).toContain("<title>Bilan &lt;1&gt; : Période</title>");
  expect(text).toContain("<body><p>&lt;b&gt;</p></body>");
  // Four Chinese characters in a row give a single `_`, an empty title gives `rapport`, and 200
  // letters are cut to 80.
  const names = ["Bilan Test - Période 4 - 19 avril 2026", "班级报告", "", "x".repeat(200)].map(fileNameOf);
  expect(names).toEqual(["Bilan Test - Periode 4 - 19 avril 2026", "_", "rapport", "x".repeat(80)]);
});

test("the phone application opens a link in its built-in browser, and elsewhere only if that fails", async () => {
  const url = "https://play.example/tips";
  const show = vi.fn(async () => {});
  vi.stubGlobal("Capacitor", { Plugins: { Browser: { open: show } } });
  ouvrirLienExterne(url);
  expect(show).toHaveBeenCalledWith({ url, presentationStyle: "popover" });
  // Lets pending promise callbacks run first, so a wrongly opened window would show up.
  await Promise.resolve();
  expect(open).not.toHaveBeenCalled();
  show.mockRejectedValue(new Error("no browser"));
  ouvrirLienExterne(url);
  // The fallback runs only once the rejection has been handled, so the call cannot be expected at
  // once.
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());

  // Without `AppLauncher`, the player has to find the way back to the application alone.
  vi.stubGlobal("Capacitor", {});
  const ask = vi.spyOn(window, "confirm").mockReturnValue(false);
  ouvrirLienExterne(url);
  expect(ask.mock.lastCall![0]).toContain(url);
  // Still the single call from before: when the player declines, nothing opens.
  expect(open).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});
