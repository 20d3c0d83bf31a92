/*
 * Tests voice capture with a fake speech recogniser and a microphone request that stays open until
 * the test grants it. `listen` starts a capture, grants the request and returns the recogniser, on
 * which a test then calls `hear` or `onerror`. The effects are read from the answer field, the
 * status text and the two volumes. What the module has learned about a locale lasts from one test
 * to the next, so the last test switches to another language.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "../page.ts";
import { loadData, saveData } from "../record/storage.ts";

class Recogniser {
  static all: Recogniser[] = [];
  static languages: string[] = [];
  static available = async ({ langs }: { langs: string[] }) =>
    langs.every((lang) => Recogniser.languages.includes(lang)) ? "available" : "downloadable";
  processLocally = false;
  running = false;
  lang = "";
  onresult: ((event: unknown) => void) | null = null;
  onerror: ((event: { error: string }) => void) | null = null;
  constructor() {
    Recogniser.all.push(this);
  }
  start() {
    this.running = true;
  }
  stop() {
    this.running = false;
  }
  /**
   * The first result lies before `resultIndex`, so "before" must not turn up in the answer.
   */
  hear(transcript: string, isFinal: boolean) {
    const result = Object.assign([{ transcript }], { isFinal });
    this.onresult?.({
      resultIndex: 1,
      results: [Object.assign([{ transcript: "before" }], { isFinal: true }), result],
    });
  }
}
vi.stubGlobal("SpeechRecognition", Recogniser);
/**
 * The module looks for the recogniser class once, while it loads, so the import has to wait until
 * the fake is in place.
 */
const { canAnswerAloud, startVoiceAnswerCapture, stopVoiceAnswerCapture, toggleVoiceCapture } = await import(
  "./voice.ts"
);

const volume = (value: number) => ({
  getVolume: () => value,
  setVolume: (next: number) => {
    value = next;
  },
});
const volumes = () => [page.BGM!.getVolume(), page.SFX!.getVolume()];
const field = () => document.getElementById("answerInput") as HTMLInputElement;
const status = () => document.getElementById("voiceStatus")!.textContent;
const settle = (settings: object) => saveData({ ...loadData(), settings: { ...loadData().settings, ...settings } });
/**
 * One function for each microphone request; calling it grants that request, so a test decides the
 * order.
 */
let answers: (() => void)[];

beforeEach(() => {
  settle({ rgpdConsent: true, offlineMode: false });
  document.body.innerHTML = '<input id="answerInput"><p id="voiceStatus"></p>';
  page.BGM = volume(0.3);
  page.SFX = volume(0.9);
  page.validerReponse = vi.fn();
  Recogniser.all = [];
  answers = [];
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockImplementation(
    () => new Promise((resolve) => answers.push(() => resolve(new MediaStream()))),
  );
});

async function listen() {
  const start = startVoiceAnswerCapture();
  answers.at(-1)!();
  await start;
  return Recogniser.all.at(-1)!;
}

test("recognised speech fills the field; the final number is submitted and the sound is switched on again", async () => {
  const recogniser = await listen();
  expect([recogniser.lang, ...volumes()]).toEqual(["fr-FR", 0, 0]);
  recogniser.hear("vingt", false);
  expect([field().value, status()]).toEqual(["20", " Entendu : vingt → 20"]);
  // "vingt ans" is final but not a number, so the field keeps 20 and nothing is submitted.
  recogniser.hear("vingt ans", true);
  expect([field().value, status()]).toEqual(["20", " Entendu : vingt ans"]);
  expect(page.validerReponse).not.toHaveBeenCalled();
  recogniser.hear("vingt et un", true);
  expect([field().value, recogniser.running, ...volumes()]).toEqual(["21", false, 0.3, 0.9]);
  expect(page.validerReponse).toHaveBeenCalledOnce();
});

test("of two overlapping starts only the newest listens, and the previous volume is restored", async () => {
  const starts = [startVoiceAnswerCapture(), startVoiceAnswerCapture()];
  // The newer start is granted first. When the older one resumes, it finds that it is no longer
  // the newest and gives up before it creates a recogniser.
  answers[1]!();
  await starts[1];
  answers[0]!();
  await starts[0];
  expect(Recogniser.all.filter(({ running }) => running)).toHaveLength(1);
  toggleVoiceCapture();
  // A second stop finds no stored volumes and leaves 0.3 and 0.9 as they are.
  stopVoiceAnswerCapture();
  expect(Recogniser.all.some(({ running }) => running)).toBe(false);
  expect(volumes()).toEqual([0.3, 0.9]);
});

test("stopping during the permission request cancels the start", async () => {
  const start = startVoiceAnswerCapture();
  stopVoiceAnswerCapture({ silent: true });
  answers[0]!();
  await start;
  expect([Recogniser.all.length, ...volumes()]).toEqual([0, 0.3, 0.9]);
});

test("an error says why and ends the capture", async () => {
  const recogniser = await listen();
  recogniser.onerror!({ error: "no-speech" });
  expect([status(), recogniser.running, ...volumes()]).toEqual([" Je n'ai rien entendu. Réessaie.", false, 0.3, 0.9]);
});

test("without public internet access, only speech recognition on the device is allowed", async () => {
  settle({ offlineMode: true });
  document.body.innerHTML += '<button id="voiceButton" hidden></button>';
  await startVoiceAnswerCapture();
  expect([canAnswerAloud(), answers.length, Recogniser.all.length]).toEqual([false, 0, 0]);

  Recogniser.languages = ["es-ES"];
  page.savedLanguage = () => "es";
  // The first question about a locale gives false and sends a query to the device; the reply then
  // shows the button.
  expect(canAnswerAloud()).toBe(false);
  await expect.poll(() => document.getElementById("voiceButton")!.hidden).toBe(false);
  expect((await listen()).processLocally).toBe(true);
});
