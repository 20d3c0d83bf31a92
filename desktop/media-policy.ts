// Allows the camera and the microphone for the application's own page, after the player's consent, until it is reloaded.
import type { AppPage, PermissionDetails, PlatformReactions } from "./platform.ts";
import { isLocalAppContents, isLocalAppUrl } from "./trust.ts";

type MediaKind = "audio" | "video";
type Kinds = ReadonlySet<MediaKind>;

interface MediaPolicyOptions {
  indexFile: string;
  isAppContents: (page: AppPage) => boolean;
  isActive: (page: AppPage) => boolean;
  requestConsent: (page: AppPage, kinds: Kinds) => Promise<boolean>;
}

interface AppMediaPolicy {
  clear(page: AppPage): void;
  check: PlatformReactions["permissionChecked"];
  request: PlatformReactions["permissionRequested"];
}

export function createAppMediaPolicy(options: MediaPolicyOptions): AppMediaPolicy {
  const { indexFile, isAppContents, isActive, requestConsent } = options;
  const grants = new WeakMap<AppPage, Set<MediaKind>>();

  function grantsOf(page: AppPage): Set<MediaKind> {
    const known = grants.get(page) ?? new Set();
    grants.set(page, known);
    return known;
  }

  function isTrusted(page: AppPage, { isMainFrame, requestingUrl }: PermissionDetails): boolean {
    try {
      return (
        isAppContents(page) &&
        isLocalAppContents(page, indexFile) &&
        isActive(page) &&
        isMainFrame &&
        isLocalAppUrl(requestingUrl, indexFile)
      );
    } catch {
      return false;
    }
  }

  async function consent(page: AppPage, kinds: Kinds, missing: Kinds, details: PermissionDetails): Promise<boolean> {
    const granted = grantsOf(page);
    const { mainFrame } = page;
    // Continues after the handler has returned, because a platform may wait for that before it shows the question.
    await Promise.resolve();
    const answer = await requestConsent(page, missing).catch(() => false);
    // While the question was open, the player may have left the page or minimised the window.
    if (answer !== true || grants.get(page) !== granted || page.mainFrame !== mainFrame || !isTrusted(page, details))
      return false;
    for (const kind of kinds) granted.add(kind);
    return true;
  }

  return {
    clear: (page) => void grants.delete(page),
    check(page, permission, _origin, details) {
      const kinds = isTrusted(page, details) && kindsOf(permission, [details.mediaType]);
      return Boolean(kinds) && [...(kinds as Kinds)].every((kind) => grantsOf(page).has(kind));
    },
    request(page, permission, reply, details) {
      if (!isTrusted(page, details)) return reply(false);
      const granted = grantsOf(page);
      // Speech recognition may not send a media type. It is only allowed after an earlier consent to the microphone.
      const kinds = kindsOf(permission, details.mediaTypes ?? (granted.has("audio") ? ["audio"] : []));
      if (!kinds) return reply(false);
      const missing = new Set([...kinds].filter((kind) => !granted.has(kind)));
      if (missing.size === 0) return reply(true);
      void consent(page, kinds, missing, details).then(reply);
    },
  };
}

/** Null when the request must be refused without asking the player. */
function kindsOf(permission: string, types: readonly (string | undefined)[]): Kinds | null {
  if (permission === "microphone") return new Set(["audio"]);
  if (permission === "camera") return new Set(["video"]);
  if (permission !== "media" || types.length === 0) return null;
  return types.every((type) => type === "audio" || type === "video") ? new Set(types as MediaKind[]) : null;
}

const SPEECH =
  "La reconnaissance vocale dépend du système et peut utiliser un service distant. Vous pouvez refuser et utiliser le clavier. L’accès est accordé jusqu’au rechargement de cette fenêtre.";
const QR_CODE =
  "Les images du QR code sont analysées dans l’application. L’accès est accordé pour cette fenêtre jusqu’à son rechargement.";

export async function requestConsent(page: AppPage, kinds: Kinds): Promise<boolean> {
  if (page.isDestroyed) return false;
  const both = kinds.has("audio") && kinds.has("video");
  const chosen = await page.ask({
    title: "Caméra et microphone",
    message: both
      ? "Autoriser la caméra et le microphone ?"
      : kinds.has("video")
        ? "Autoriser la caméra pour scanner un QR code ?"
        : "Autoriser le microphone pour répondre à voix haute ?",
    detail: kinds.has("audio") ? SPEECH : QR_CODE,
    buttons: ["Refuser", "Autoriser"],
    cancel: 0,
  });
  return chosen === 1;
}
