// Formats the titles, sizes and dates of the music library.
import { viewData } from "../../core/record/storage.ts";

/** Removes the marks for the age group from the title. */
export const _cleanMusicTitle = (title: unknown): string =>
  typeof title === "string" ? title.replace(/^(?:(?:pri|col|lyc|all)-)+/i, "") : "";

/**
 * The extension goes first, then the age marks while their hyphens still stand, and only then do
 * separators become spaces: "pri-col-lofi_beats.mp3" gives "Lofi beats".
 */
export function titleFromFile(filename: string): string {
  const words = _cleanMusicTitle(filename.replace(/\.[^.]+$/, "")).replace(/[-_]+/g, " ");
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/**
 * Read again at each call, so the next text follows a changed setting.
 */
const language = () => String(viewData().settings.lang || "fr").toLowerCase();

const LOCALES: Readonly<Record<string, string>> = { en: "en-US", es: "es-ES", zh: "zh-CN" };
const _musicLocale = (): string => LOCALES[language()] ?? "fr-FR";

/** With one decimal. */
export const megabytes = (bytes: number): string =>
  (bytes / 2 ** 20).toLocaleString(_musicLocale(), { minimumFractionDigits: 1, maximumFractionDigits: 1 });

/**
 * From 2 ** 20 bytes on, the size is in megabytes: 1,572,864 gives "1,5 Mo" in French, while one
 * byte below the limit gives "1024 Ko".
 */
export function sizeText(bytes: number): string {
  const byte = language() === "fr" ? "o" : "B";
  return bytes >= 2 ** 20 ? `${megabytes(bytes)} M${byte}` : `${Math.round(bytes / 1024)} K${byte}`;
}

export function dayText(time: string): string {
  try {
    // An invalid date makes format throw a RangeError, which ends as an empty text.
    return new Intl.DateTimeFormat(_musicLocale(), { day: "numeric", month: "short" }).format(new Date(time));
  } catch {
    return "";
  }
}
