// Spoken answers. The application's sounds are off while the microphone listens, so that it does not record them.

import { getUiLocale } from "../language/localisation.ts";
import { runtimeUi } from "../language/runtime-texts.ts";
import { spokenAnswerToInteger } from "../language/spoken-number.ts";
import { renderUiStatus } from "../look/icons.ts";
import { page } from "../page.ts";
import { canUsePublicInternet } from "../sharing/network-policy.ts";

interface Recogniser {
  lang: string;
  interimResults: boolean;
  maxAlternatives: number;
  continuous: boolean;
  processLocally?: boolean;
  onresult: ((event: { resultIndex: number; results: ArrayLike<SpeechRecognitionResult> }) => void) | null;
  onerror: ((event: { error: string }) => void) | null;
  onend: (() => void) | null;
  start(): void;
  stop(): void;
}

interface RecogniserClass {
  new (): Recogniser;
  available?(options: { langs: string[]; processLocally: true }): Promise<string>;
}

const platform = globalThis as Partial<Record<"SpeechRecognition" | "webkitSpeechRecognition", RecogniserClass>>;

/** Null when the browser has no speech recognition. */
const SpeechRecognitionCtor = platform.SpeechRecognition ?? platform.webkitSpeechRecognition ?? null;

/** Whether the device itself recognises speech in a locale, without a server. False while this is unknown. */
const heardHere = new Map<string, boolean>();

async function askDevice(locale: string): Promise<void> {
  // Set before the wait, so that further calls of `canAnswerAloud` find an entry and do not ask
  // the device again.
  heardHere.set(locale, false);
  const answer = await SpeechRecognitionCtor?.available?.({ langs: [locale], processLocally: true }).catch(() => "");
  heardHere.set(locale, answer === "available");
  // The button is looked up after the reply, because the screen may have changed during the wait.
  const button = document.getElementById("voiceButton");
  if (button) button.hidden = !canAnswerAloud();
}

/**
 * Most browsers send the recording to their maker. For players without public internet access, only recognition on the device
 * is allowed.
 */
export function canAnswerAloud(): boolean {
  if (!SpeechRecognitionCtor) return false;
  const locale = getUiLocale();
  if (!heardHere.has(locale)) void askDevice(locale);
  return heardHere.get(locale) || canUsePublicInternet();
}

/**
 * Set only while a capture runs. It is still null during the microphone request, so a toggle at
 * that moment starts anew instead of stopping.
 */
let voiceRecognition: Recogniser | null = null;
let voiceTranscript = "";
let volumes: { music?: number; effects?: number } | null = null;
/** Each start and each stop increases this number. A start that has waited only continues if it is still the newest. */
let newestStart = 0;

function updateVoiceStatus(message: string): void {
  const status = document.getElementById("voiceStatus");
  if (status) status.innerHTML = renderUiStatus(message).markup;
}

export const toggleVoiceCapture = (): unknown =>
  voiceRecognition ? stopVoiceAnswerCapture() : startVoiceAnswerCapture();

export async function startVoiceAnswerCapture(): Promise<void> {
  if (!SpeechRecognitionCtor || !canAnswerAloud()) {
    return updateVoiceStatus(runtimeUi("🎙️ La reconnaissance vocale n'est pas disponible sur cet appareil."));
  }
  // Ends an earlier capture and restores its volumes first; otherwise the volumes read below would
  // be the muted 0 and the sound would stay off.
  stopVoiceAnswerCapture({ silent: true });
  // Read after the stop, which raises the number itself. With two overlapping starts from 0, the
  // first holds 1 and the second 2; when the first resumes, 1 differs from 2 and it returns before
  // it mutes anything.
  const thisStart = newestStart;
  voiceTranscript = "";
  updateVoiceStatus(runtimeUi("🎤 Demande d'accès au micro…"));
  if (!(await ensureMicrophonePermission()) || thisStart !== newestStart) return;

  volumes = { music: page.BGM?.getVolume(), effects: page.SFX?.getVolume() };
  page.BGM?.setVolume(0);
  page.SFX?.setVolume(0);
  const recogniser = new SpeechRecognitionCtor();
  voiceRecognition = recogniser;
  recogniser.lang = getUiLocale();
  recogniser.processLocally = heardHere.get(recogniser.lang);
  recogniser.interimResults = true;
  recogniser.maxAlternatives = 1;
  recogniser.continuous = false;
  updateVoiceStatus(runtimeUi("🎤 Écoute en cours… réponds à voix haute."));

  recogniser.onresult = ({ resultIndex, results }) => {
    // Results before `resultIndex` have not changed since the previous event.
    const changed = Array.from(results).slice(resultIndex);
    const transcript = changed
      .map((result) => result[0]?.transcript ?? "")
      .join(" ")
      .trim();
    if (!transcript) return;
    voiceTranscript = transcript;
    const answer = spokenAnswerToInteger(transcript);
    // Words without a number are only shown: the field keeps its value and nothing is submitted,
    // even if the result is final.
    if (answer === null) return updateVoiceStatus(runtimeUi("🎤 Entendu : {transcript}", { transcript }));
    const field = document.getElementById("answerInput") as HTMLInputElement | null;
    if (field) field.value = String(answer);
    updateVoiceStatus(runtimeUi("🎤 Entendu : {transcript} → {answer}", { transcript, answer }));
    if (changed.some((result) => result.isFinal)) {
      // Stops before submitting, so that the volumes are back and no further result arrives when
      // `validerReponse` runs.
      stopVoiceAnswerCapture({ silent: true });
      page.validerReponse?.();
    }
  };
  recogniser.onerror = ({ error }) => {
    updateVoiceStatus(errorMessage(error));
    // Silent, so that the reason for the error stays on display.
    stopVoiceAnswerCapture({ silent: true });
  };
  // The recognition can also end by itself, without a number. The volumes would then stay at 0 if
  // nothing stopped the capture here.
  recogniser.onend = () => stopVoiceAnswerCapture({ silent: true });
  try {
    recogniser.start();
  } catch {
    updateVoiceStatus(runtimeUi("🎤 Impossible de démarrer le micro. Réessaie."));
    // The volumes are already 0 at this point, so a failed start has to restore them too.
    stopVoiceAnswerCapture({ silent: true });
  }
}

function errorMessage(code: string): string {
  switch (code) {
    case "not-allowed":
    case "service-not-allowed":
      return runtimeUi("🎤 Autorise le micro pour répondre oralement.");
    case "no-speech":
      return runtimeUi("🎤 Je n'ai rien entendu. Réessaie.");
    case "audio-capture":
      return runtimeUi("🎤 Micro indisponible. Vérifie qu'il est branché.");
    case "network":
      return runtimeUi("🎤 Pas de réseau pour la reconnaissance vocale.");
    case "aborted":
      return runtimeUi("🎤 Micro arrêté.");
    default:
      return runtimeUi("🎤 Erreur micro. Réessaie.");
  }
}

/**
 * Ends a running capture, cancels a start that still waits for the microphone and restores the
 * volumes. It may be called when nothing runs, and `silent` leaves the status text alone.
 */
export function stopVoiceAnswerCapture({ silent = false } = {}): void {
  newestStart++;
  const recogniser = voiceRecognition;
  voiceRecognition = null;
  if (recogniser) {
    // The handlers are removed before `stop()`, which can still deliver a last result and an end
    // event. A late `onend` would otherwise stop a capture started in the meantime.
    recogniser.onresult = recogniser.onerror = recogniser.onend = null;
    try {
      recogniser.stop();
    } catch {
      // The recognition had already stopped by itself.
    }
  }
  const { music, effects } = volumes ?? {};
  // Forgotten after one use, so that a later stop does not undo a volume chosen since then.
  volumes = null;
  // Compared with undefined because 0 is a valid volume.
  if (music !== undefined) page.BGM?.setVolume(music);
  if (effects !== undefined) page.SFX?.setVolume(effects);
  if (silent) return;
  updateVoiceStatus(
    voiceTranscript ? runtimeUi("🎙️ Dernière réponse : {v0}", { v0: voiceTranscript }) : runtimeUi("🎙️ Micro arrêté."),
  );
}

/**
 * Gives false after showing the reason. Without `getUserMedia` it gives true and leaves the
 * request to the speech recognition.
 */
async function ensureMicrophonePermission(): Promise<boolean> {
  if (!navigator.mediaDevices?.getUserMedia) return true;
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    // The stream was only needed for the permission. The speech recognition opens the microphone itself.
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch (error) {
    const name = (error as Error | null)?.name ?? "";
    if (name === "NotAllowedError" || name === "SecurityError") {
      updateVoiceStatus(runtimeUi("🎤 Autorise le micro dans les réglages du navigateur pour répondre oralement."));
    } else if (name === "NotFoundError" || name === "OverconstrainedError") {
      updateVoiceStatus(runtimeUi("🎤 Aucun micro détecté sur cet appareil."));
    } else {
      updateVoiceStatus(runtimeUi("🎤 Impossible d'accéder au micro. Vérifie les permissions."));
    }
    return false;
  }
}
