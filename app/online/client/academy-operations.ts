// The academy's school online. It answers in the language of the player.
import { getUiLanguage, isUiLanguage, type UiLanguage } from "../../core/language/localisation.ts";
import type { DirectoryPage } from "../../rules/academy/school/guild-directory.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import type { Player } from "./identity.ts";
import { get, operations, type RoomRequest } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

const ACTIONS = [
  "create",
  "join",
  "leave",
  "challenge",
  "raid-challenge",
  "answer",
  "market-deposit",
  "market-fulfill",
  "market-upgrade",
  "market-buy",
  "market-equip",
  "guild-settings",
  "guild-role",
  "guild-transfer",
  "guild-kick",
  "join-public",
  "guild-review",
  "guild-cancel",
  "quest-contribute",
  "quest-vote",
  "quest-resolve",
] as const;

export type AcademyActionName = (typeof ACTIONS)[number];

export interface AcademyPayload extends Partial<Player> {
  lang?: string;
  [field: string]: unknown;
}

interface GuildSearch {
  kind?: "search" | "ranking";
  query?: string;
  page?: number;
}

const LAST_PAGE = 49;
const DIRECTORIES = { search: "/api/academy/search", ranking: "/api/academy/leaderboards" };

const requestLanguage = (chosen?: unknown): UiLanguage =>
  chosen === undefined ? getUiLanguage() : isUiLanguage(chosen) ? chosen : "fr";

function act(action: AcademyActionName, payload: AcademyPayload, options?: RequestOptions): RoomRequest {
  if (!ACTIONS.includes(action)) throw new Error("Action d’académie inconnue");
  const lang = requestLanguage(payload.lang);
  return { method: "POST", path: `/api/academy/${action}`, body: { ...payload, lang }, options };
}

export const academyOperations = operations<AcademyReplies>()({
  fetchAcademy: (playerId: string, accountToken?: string, options?: RequestOptions) =>
    get("/api/academy/mine", { playerId, lang: requestLanguage() }, accountToken, options),
  fetchAcademyGuildDirectory: (
    playerId: string,
    accountToken: string,
    { kind = "search", query = "", page = 0 }: GuildSearch = {},
    options?: RequestOptions,
  ) => {
    if (!Object.hasOwn(DIRECTORIES, kind)) throw new Error("Annuaire de guilde inconnu");
    return get(
      DIRECTORIES[kind],
      {
        playerId,
        lang: requestLanguage(),
        q: query.trim().slice(0, 48),
        page: Math.min(Math.max(Math.floor(Number(page) || 0), 0), LAST_PAGE),
      },
      accountToken,
      options,
    );
  },
  fetchAcademyExport: (
    playerId: string,
    accountToken: string,
    { lang, ...options }: RequestOptions & { lang?: string } = {},
  ) => get("/api/academy/export", { playerId, lang: requestLanguage(lang) }, accountToken, options),
  academyAction: act,
  startAcademyRaid: (payload: AcademyPayload) => act("raid-challenge", payload),
});

interface AcademyReplies {
  fetchAcademy: SchoolReply;
  fetchAcademyGuildDirectory: DirectoryPage;
  fetchAcademyExport: Record<string, unknown>;
  academyAction: SchoolReply;
  startAcademyRaid: SchoolReply;
}
