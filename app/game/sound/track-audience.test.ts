/*
 * Checks the age groups read from file names, and that a newly applied prefix overrules whatever
 * the name said before.
 */
import { expect, test } from "vitest";
import { applyAudiencePrefix, classifyTrackAudience } from "./track-audience.ts";

test.each([
  ["pri-lofi.mp3", "primaire"],
  ["pri-col-lyc-comptine.mp3", "primaire college lycee"],
  ["all-pri-x.mp3", "primaire college lycee"],
  ["lyc-pri-x.mp3", "lycee primaire"],
  ["Comptine_Pop.MP3", "primaire college"],
  ["Piano_Pop.ogg", "college lycee"],
  ["music/train-du-soir.MP3", "lycee"],
  ["C:\\musique\\cours-du-soir.mp3", "primaire"],
  ["lo-fi-beats.mp3", "college"],
  ["file:///m/pri%20comptine.mp3", "primaire"],
  ["music.mp3", "primaire college lycee"],
])("finds the age groups of %s", (file, audiences) => {
  expect(classifyTrackAudience(file).join(" ")).toBe(audiences);
  // The folder is cut off first, because a prefix counts only at the start of the name:
  // "music/train-du-soir.MP3" becomes "lyc-train-du-soir.MP3".
  expect(classifyTrackAudience(applyAudiencePrefix(file.replace(/^.*[/\\]/, ""), "lycee"))).toEqual(["lycee"]);
});
