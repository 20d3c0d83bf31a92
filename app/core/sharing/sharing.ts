// Opens links, shares and copies texts, and saves files.

import { IS_MOBILE_APP } from "../device.ts";
import { getUiLanguage } from "../language/localisation.ts";
import { runtimeUi } from "../language/runtime-texts.ts";
import { showMessage } from "../screen/modal.ts";
import { SITE_URL } from "./addresses.ts";

interface PhoneShell {
  Capacitor?: {
    Plugins?: {
      /** Opens above the game; closing it returns to the game. */
      Browser?: { open?: (page: { url: string; presentationStyle: "popover" }) => Promise<unknown> };
      AppLauncher?: { openUrl?: (link: { url: string }) => Promise<unknown> };
    };
  };
}

/** Shown where the phone application has neither plug-in and the link opens in another application. */
const LEAVES_GAME = `Cette page va s'ouvrir dans le navigateur :

{url}

Tu pourras revenir au jeu via le bouton « Récents » de ton téléphone.`;

/**
 * The desktop window passes the link to the system and reports that no window was opened. So the link must not be tried a
 * second time.
 */
export function ouvrirLienExterne(url: string): void {
  if (!url) return;
  const openWindow = () => void window.open(url, "_blank", "noopener,noreferrer");
  const { Capacitor } = globalThis as PhoneShell;
  const { Browser, AppLauncher } = Capacitor?.Plugins ?? {};
  const opened = Browser?.open?.({ url, presentationStyle: "popover" }) ?? AppLauncher?.openUrl?.({ url });
  if (opened) opened.catch(openWindow);
  else if (!Capacitor || confirm(runtimeUi(LEAVES_GAME, { url }))) openWindow();
}

export function ouvrirConfidentialite(): void {
  const language = getUiLanguage();
  ouvrirLienExterne(`${SITE_URL}/${language === "fr" ? "confidentialite.html" : `${language}/privacy-policy.html`}`);
}

/** Returns true when the player sent the content. Closing the share sheet counts as a failure. */
async function shareThroughSystem(content: ShareData): Promise<boolean> {
  try {
    await navigator.share(content);
    return true;
  } catch {
    return false;
  }
}

const SHARE_PAGE_MS = 350;

const PASTE_HELP = `✅ Ton texte de score est copié dans le presse-papiers !

👉 Comment faire maintenant :

1️⃣  Va dans la fenêtre {platform} qui vient de s’ouvrir.
2️⃣  Clique dans la zone de texte du post (« Dites quelque chose »).
3️⃣  Fais « Coller » :
    • Windows / Linux : Ctrl + V
    • Mac : Cmd + V
    • Téléphone : appui long puis « Coller »
4️⃣  Publie ton post !

⚠️ {platform} ne permet plus de remplir automatiquement le post depuis un site externe — c'est pour ça qu'il faut coller le texte soi-même.`;

const COPY_HELP = `⚠️ Impossible de copier automatiquement dans le presse-papiers.

Voici ton texte à copier manuellement puis à coller dans le post {platform} :

{text}

👉 Sélectionne le texte ci-dessus, fais Ctrl+C (ou Cmd+C sur Mac), puis colle-le dans la fenêtre {platform}.`;

/**
 * For networks whose share page accepts a link but no text: the text is copied to the clipboard. Returns whether copying
 * worked, or undefined when a phone's share sheet did everything.
 */
export async function partagerSurReseau(url: string, text: string, platform: string): Promise<boolean | undefined> {
  const copied = await copyToClipboard(text);
  if (IS_MOBILE_APP && (await shareThroughSystem({ text, url }))) return;
  ouvrirLienExterne(url);
  await new Promise((resolve) => setTimeout(resolve, SHARE_PAGE_MS));
  showMessage(runtimeUi(copied ? PASTE_HELP : COPY_HELP, { platform, text }));
  return copied;
}

interface ShareOptions {
  title?: string;
  /** Shown after copying. An empty text shows nothing. */
  successMessage?: string;
}

/** Shares the text through the system's share sheet, or copies it. Returns whether either worked. */
export async function shareOrCopy(text: string, options: ShareOptions = {}): Promise<boolean> {
  const { title, successMessage = runtimeUi("📋 Copié !") } = options;
  if (await shareThroughSystem(title ? { title, text } : { text })) return true;
  const copied = await copyToClipboard(text);
  if (copied && successMessage) showMessage(successMessage);
  return copied;
}

/** Returns true only when the text is on the clipboard. */
export async function copyToClipboard(text: string | null | undefined): Promise<boolean> {
  const wanted = text ?? "";
  try {
    await navigator.clipboard.writeText(wanted);
    return true;
  } catch {
    return copyBySelection(wanted);
  }
}

/** For the desktop window and for pages without HTTPS, where the clipboard API is missing. */
function copyBySelection(text: string): boolean {
  const focused = document.activeElement;
  const field = document.createElement("textarea");
  field.value = text;
  field.readOnly = true;
  field.style.cssText = "position:fixed;top:-9999px;left:-9999px";
  // Outside an open dialog nothing can be selected, and the copy would be empty.
  ([...document.querySelectorAll("dialog[open]")].at(-1) ?? document.body).append(field);
  try {
    field.select();
    return document.execCommand("copy");
  } catch {
    return false;
  } finally {
    field.remove();
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
  }
}

/** Follows a link that is not on the screen. */
export function followLink(href: string, filename?: string): void {
  const link = document.createElement("a");
  link.href = href;
  if (filename) link.download = filename;
  link.hidden = true;
  document.body.append(link);
  link.click();
  link.remove();
}

/** Some browsers read the file a moment after the click. */
const ADDRESS_LIFE_MS = 1000;

export function downloadTextFile(filename: string, content: string, mimeType = "text/plain;charset=utf-8"): void {
  const address = URL.createObjectURL(new Blob([content], { type: mimeType }));
  followLink(address, filename);
  setTimeout(() => URL.revokeObjectURL(address), ADDRESS_LIFE_MS);
}
