// The scanner for all QR codes that the application shows.

import { appErrorUi, runtimeUi } from "../language/runtime-texts.ts";
import { renderUiLabel, renderUiStatus } from "../look/icons.ts";
import { page } from "../page.ts";
import { uiActionAttrs } from "../screen/actions.ts";
import { html } from "../screen/markup.ts";
import { type Modal, openModal, showMessage } from "../screen/modal.ts";
import { decodeChallengeCode, lancerDefiAmi } from "./challenge-code.ts";
import { type Reader, readerOf } from "./qr-reader.ts";

/** A result with neither a code nor an error means: ignore this text and continue scanning. */
type ScanResult = { ok: true; code: string } | { ok: false; error?: string };

/** Texts are given in French and translated by the scanner. */
interface ScannerOptions {
  title?: string;
  instructions?: string;
  parse?: (raw: string) => ScanResult;
  /** May return a short text for the list of scanned codes. If it throws, its message is shown and the scan continues. */
  onCode?: (code: string) => unknown;
  /** Receives the number of accepted codes. */
  onClose?: (count: number) => void;
  /** Stays open to read several codes. */
  batch?: boolean;
}

let current: Modal | null = null;

export async function openQRScanner(options: ScannerOptions = {}): Promise<void> {
  const {
    title = "📷 Scanne un QR code",
    instructions = "Place le QR code dans le cadre…",
    parse = (raw: string): ScanResult => (raw ? { ok: true, code: raw } : { ok: false }),
    onCode,
    onClose,
    batch = false,
  } = options;
  if (!navigator.mediaDevices?.getUserMedia) {
    // Browsers do not allow the camera on an http address, which a school's own server has.
    return showMessage(
      globalThis.isSecureContext
        ? runtimeUi("❌ Ton appareil ne supporte pas la caméra. Tape le code manuellement.")
        : runtimeUi(
            "❌ Le navigateur n’ouvre pas la caméra à cette adresse, qui commence par http. Tape le code manuellement.",
          ),
    );
  }
  current?.close();

  let stream: MediaStream | undefined;
  let errorTimer: ReturnType<typeof setTimeout> | undefined;
  const accepted = new Set<string>();
  let count = 0;
  /** In display frames. */
  let cooldown = 0;

  const scanner = openModal(
    html`<dialog id="qrScannerModal" class="dialog qr-scanner" aria-labelledby="qrScannerTitle">
  <h2 id="qrScannerTitle">${renderUiLabel(runtimeUi(title))}</h2>
  <video id="qrScannerVideo" autoplay muted playsinline></video>
  <p id="qrScannerStatus" role="status" aria-live="polite">${runtimeUi(instructions)}</p>
  ${batch && html`<div id="qrScannerBatchLog" class="qr-scanner-log" hidden></div>`}
  <button type="button" id="qrScannerCancel" class="${batch ? "validate-btn" : "mini-action-btn is-danger"}" ${uiActionAttrs(() => scanner.close())}>${renderUiLabel(runtimeUi(batch ? "✅ Terminé" : "❌ Annuler"))}</button>
</dialog>`,
    () => {
      if (current === scanner) current = null;
      clearTimeout(errorTimer);
      stopStream(stream);
      onClose?.(count);
    },
  );
  current = scanner;
  const active = () => current === scanner;
  const part = (id: string) => scanner.element.querySelector<HTMLElement>(`#${id}`)!;
  const video = part("qrScannerVideo") as HTMLVideoElement;
  part("qrScannerCancel").focus({ preventScroll: true });

  const show = (text: string) => {
    part("qrScannerStatus").innerHTML = renderUiStatus(text).markup;
  };
  const log = (text: string) => {
    const lines = part("qrScannerBatchLog");
    lines.hidden = false;
    lines.insertAdjacentHTML("beforeend", html`<div>${renderUiStatus(text)}</div>`.markup);
    lines.scrollTop = lines.scrollHeight;
  };

  /** Returns true when a single code was requested and has been accepted. */
  async function take(raw: string): Promise<boolean> {
    const result = parse(raw);
    if (!active()) return false;
    if (!result.ok) {
      if (result.error) {
        show(`⚠️ ${runtimeUi(result.error)}`);
        cooldown = 20;
      }
      return false;
    }
    const { code } = result;
    if (batch && accepted.has(code)) {
      show(runtimeUi("⚠️ Ce QR a déjà été scanné."));
      cooldown = 30;
      return false;
    }
    // Added before `onCode` is called, so that a code that fails there is not tried again while the camera still sees it.
    accepted.add(code);
    count++;
    try {
      const said = await onCode?.(code);
      if (!active()) return false;
      if (!batch) return true;
      log(`✅ ${typeof said === "string" && said ? said : code}`);
      show(runtimeUi("Prêt pour le QR suivant… ({count} {count|scanné|scannés})", { count }));
      cooldown = 45;
    } catch (error) {
      if (!active()) return false;
      const message = `❌ ${appErrorUi(error) || runtimeUi("Erreur")}`;
      if (batch) log(message);
      show(message);
      cooldown = batch ? 45 : 30;
    }
    return false;
  }

  async function scan(read: Reader): Promise<void> {
    for (;;) {
      await new Promise(requestAnimationFrame);
      if (!active()) return;
      if (cooldown > 0) {
        cooldown--;
        continue;
      }
      // If a frame cannot be read, the next one is tried.
      const raw = await read().catch(() => null);
      if (!active()) return;
      if (raw !== null && (await take(raw))) return scanner.close();
    }
  }

  try {
    const granted = await navigator.mediaDevices.getUserMedia({ video: { facingMode: { ideal: "environment" } } });
    // The player may have closed the dialog before allowing the camera.
    if (!active()) return stopStream(granted);
    stream = granted;
    video.srcObject = stream;
    await video.play();
  } catch {
    if (!active()) return;
    show(runtimeUi("❌ Accès caméra refusé. Vérifie les permissions."));
    errorTimer = setTimeout(scanner.close, 2500);
    return;
  }
  const read = await readerOf(video).catch(() => undefined);
  if (!active()) return;
  if (read) void scan(read);
  else if (read === null) show(runtimeUi("⚠️ Ton navigateur ne sait pas lire les QR. Tape le code à la main."));
  else show(runtimeUi("⚠️ Sans réseau, cette page ne peut pas lire les QR. Tape le code à la main."));
}

function stopStream(stream: MediaStream | undefined): void {
  for (const track of stream?.getTracks() ?? []) track.stop();
}

/** The code itself, or the code in a link from the results page. */
function challengeIn(raw: string): string | null {
  let code: string | null = raw.trim();
  try {
    code = new URL(code).searchParams.get("defi") ?? code;
  } catch {
    // The text is not a link.
  }
  return decodeChallengeCode(code) ? code : null;
}

const input = (id: string) => document.getElementById(id) as HTMLInputElement | null;

export const scannerQRCode = (inputId: string): Promise<void> =>
  openQRScanner({
    title: "📷 Scanne le QR code de ton ami",
    parse(raw) {
      const code = challengeIn(raw);
      return code ? { ok: true, code } : { ok: false, error: "Ce QR n’est pas un défi valide." };
    },
    onCode(code) {
      const field = input(inputId);
      if (field) field.value = code;
      lancerDefiAmi();
    },
  });

const roomCode = (pattern: RegExp, error: string) => (raw: string) => {
  const code = raw.trim().toUpperCase();
  return pattern.test(code) ? { ok: true as const, code } : { ok: false as const, error };
};

export const scannerCoopQRCode = (): Promise<void> =>
  openQRScanner({
    title: "📷 Scanne le QR code de la salle",
    instructions: "Place le QR code de ton ami dans le cadre…",
    parse: roomCode(/^[A-Z0-9]{6}$/, "Ce n'est pas un code de salle valide (6 caractères attendus)."),
    onCode(code) {
      const field = input("coopJoinCode");
      if (!field) return;
      field.value = code;
      return page.demarrerCoopRejoindre?.();
    },
  });

export const scannerSalonQRCode = (): Promise<void> =>
  openQRScanner({
    title: "📷 Scanne le QR code du salon",
    instructions: "Place le QR code du salon dans le cadre…",
    parse: roomCode(/^[A-Z0-9]{4,10}$/, "Ce n'est pas un code de salon valide."),
    onCode(code) {
      const field = input("onlineRoomCode");
      if (!field) return;
      field.value = code;
      return page.rejoindreEnLigne?.();
    },
  });
