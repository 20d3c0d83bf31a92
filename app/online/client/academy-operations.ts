// The requests of the academy's shared schools. The server answers them in the player's language.
import { getUiLanguage, isUiLanguage, type UiLanguage } from "../../core/language/localisation.ts";
import { type AcademyActionName, SCHOOL_ACTIONS } from "../../rules/replies/academy-replies.ts";
import type { Player } from "./identity.ts";
import { ask, operations } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

export interface AcademyPayload extends Partial<Player> {
  lang?: string;
  [field: string]: unknown;
}

interface GuildSearch {
  kind?: "search" | "ranking";
  query?: string;
  page?: number;
}

/**
 * Pages count from 0, so at most 50 can be requested.
 */
const LAST_PAGE = 49;
const DIRECTORIES = { search: "GET /api/academy/search", ranking: "GET /api/academy/leaderboards" } as const;

/**
 * A missing choice takes the language of the interface. A value that is given but not supported,
 * null included, becomes "fr".
 */
const requestLanguage = (chosen?: unknown): UiLanguage =>
  chosen === undefined ? getUiLanguage() : isUiLanguage(chosen) ? chosen : "fr";

/**
 * The action becomes part of the address, so it is checked against the known list before a request
 * is built.
 */
function act(action: AcademyActionName, payload: AcademyPayload, options?: RequestOptions) {
  if (!SCHOOL_ACTIONS.includes(action)) throw new Error("Action d’académie inconnue");
  // `lang` comes after the spread so that the checked language replaces the one in the payload.
  const body = { ...payload, lang: requestLanguage(payload.lang) };
  return ask(`POST /api/academy/${action}`, {}, { speaker: payload, body, options });
}

export const academyOperations = operations({
  fetchAcademy: (playerId: string, accountToken?: string, options?: RequestOptions) =>
    ask(
      "GET /api/academy/mine",
      { playerId, lang: requestLanguage() },
      { speaker: { playerId, accountToken }, options },
    ),
  fetchAcademyGuildDirectory: (
    playerId: string,
    accountToken: string,
    { kind = "search", query = "", page = 0 }: GuildSearch = {},
    options?: RequestOptions,
  ) => {
    // `Object.hasOwn` also refuses inherited names such as "toString", which a plain lookup would
    // find.
    if (!Object.hasOwn(DIRECTORIES, kind)) throw new Error("Annuaire de guilde inconnu");
    // The page is forced into 0 to 49: 3.7 becomes 3, -2 becomes 0, 80 becomes 49, and text that
    // is no number becomes 0. The query is trimmed before it is cut to 48 characters, so outer
    // spaces use up none of them.
    return ask(
      DIRECTORIES[kind],
      {
        playerId,
        lang: requestLanguage(),
        q: query.trim().slice(0, 48),
        page: Math.min(Math.max(Math.floor(Number(page) || 0), 0), LAST_PAGE),
      },
      { speaker: { playerId, accountToken }, options },
    );
  },
  // `lang` is taken out here because it belongs in the address; the remaining fields go on as
  // request options.
  fetchAcademyExport: (
    playerId: string,
    accountToken: string,
    { lang, ...options }: RequestOptions & { lang?: string } = {},
  ) =>
    ask(
      "GET /api/academy/export",
      { playerId, lang: requestLanguage(lang) },
      { speaker: { playerId, accountToken }, options },
    ),
  academyAction: act,
  startAcademyRaid: (payload: AcademyPayload) => act("raid-challenge", payload),
});
