// The HTTP interface of the academy's schools: it checks the player's identity and request rate, applies changes one
// after the other, and replies to a change after it is on the disk.
import { getUiLanguage } from "../../core/language/localisation.ts";
import { isCount } from "../../core/record/record-shapes.ts";
import { isPlayerId } from "../../rules/academy/player-ids.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { MAX_QUERY } from "../../rules/academy/school/guild-directory.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { recordServerError } from "../operator/error-journal.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { isProblem, problem } from "../request/problem.ts";
import { sendJson } from "../request/send-json.ts";
import type { AcademyOptions, AcademyService, Exchange } from "../server-context.ts";
import { openSchool } from "./academy-draft.ts";
import { createRates } from "./action-rates.ts";
import { createAddressShare } from "./address-share.ts";
import { challengeActions } from "./challenge-actions.ts";
import { counterActions, equipActions } from "./counter-actions.ts";
import { guildActions } from "./guild-actions.ts";
import { resolveRoom } from "./market-ledger.ts";
import { MAX_MEMBERS, passSchool, successorOfAbsent } from "./members.ts";
import { membershipActions } from "./membership-actions.ts";
import { allPlayers, exportTraces, hasPlayer, removePlayer } from "./player-traces.ts";
import { questActions } from "./quest-actions.ts";
import { tellRefusal } from "./refusals.ts";
import { bump, type Deed, type MemberAction, type SchoolAction, schoolOf } from "./school-action.ts";
import type { AcademyState } from "./school-record.ts";
import { createSchoolStore } from "./school-store.ts";
import { academyView, isOpen, type Reader } from "./school-views.ts";

/**
 * The final slash matters: `answer` cuts off exactly this length, so `/api/academy/mine` leaves
 * `mine`.
 */
const PREFIX = "/api/academy/";
const SWEEP_MS = 60_000;

/** Limit for players with a ledger account from one address: a tenth of all accounts. */
const MAX_HOLDERS_PER_ADDRESS = 3000;

/** Actions with the lower "membership" rate limit. */
const ENTRANCES: readonly string[] = ["create", "join", "join-public"];

/**
 * These run with the deed alone and also serve players without a school. `act` looks here first,
 * so a name that is in `memberActions` too would never reach that table.
 */
const actions: Readonly<Record<string, SchoolAction>> = {
  ...membershipActions,
  ...questActions,
  ...guildActions,
  ...equipActions,
};
/** Actions that only members of a school can do. */
const memberActions: Readonly<Record<string, MemberAction>> = { ...counterActions, ...challengeActions };

type Look = (state: AcademyState, reader: Reader, query: URLSearchParams) => object;

/**
 * Builds a look around one way of listing schools. A missing `q` becomes the empty text and a
 * missing `page` becomes 0; both are checked before `pageOf` sees them. The reader is ignored, so
 * the reply does not depend on who asks.
 */
const directory =
  (pageOf: typeof AcademyGuildRules.search): Look =>
  ({ schools }, _, query) => {
    const [words, page] = [query.get("q") ?? "", Number(query.get("page") ?? 0)];
    if (!isCount(page, 1000) || words.length > MAX_QUERY) throw problem(400, "Recherche de guilde invalide.");
    return { ok: true, beta: true, ...pageOf(schools, words, { page, maxMembers: MAX_MEMBERS }) };
  };

const looks: Readonly<Record<string, Look>> = {
  mine: academyView,
  export: (state, { playerId, now }) => ({ ok: true, academy: exportTraces(state, playerId, now) }),
  search: directory(AcademyGuildRules.search),
  leaderboards: directory((schools, _, options) => AcademyGuildRules.ranking(schools, options)),
};

/**
 * Looks at own keys only. With `in` or a plain lookup, inherited names such as `toString` would
 * pass for actions.
 */
const isAction = (table: object, action: string) => Object.hasOwn(table, action);

/**
 * Holds one store, one set of rate counters and one sweep timer per call. The timer is
 * unreferenced, so it does not keep the process alive, but it runs until `close`.
 */
export function createAcademyService(options: AcademyOptions): AcademyService {
  const { authenticate, getProfile, mayEnd, now } = options;
  const { committed, change, settled, writeWhole, close } = createSchoolStore(options);
  const countRequest = createRates(now);
  const countHolder = createAddressShare(
    MAX_HOLDERS_PER_ADDRESS,
    "Le carnet du comptoir a atteint sa capacité de sauvegarde.",
  );
  const syncedRoom = (playerId: string) => getProfile(playerId)?.academyRoom;

  /** Schools whose master has stopped playing, each with its next master. */
  const successions = ({ schools }: AcademyState, time: number) =>
    schools.flatMap((school): [schoolId: string, successorId: string][] => {
      // A pair or an empty list for each school lets `flatMap` filter and map in one pass.
      const successorId = successorOfAbsent(school, options.lastActivity, time);
      return successorId ? [[school.id, successorId]] : [];
    });

  // Looks at the committed state first and asks for a change only if something has expired or a
  // school needs a new master, so a quiet minute causes no write. The callback merely passes
  // schools on; leaving out expired records is the work of `openDraft`.
  async function sweep(): Promise<void> {
    await settled();
    if (!mayEnd()) return;
    const time = now();
    const { challenges, applications, schools } = committed();
    const isTidy =
      [...challenges, ...applications].every(isOpen(time)) &&
      schools.every(({ exclusions }) => exclusions.every(({ until }) => until > time));
    if (isTidy && !successions(committed(), time).length) return;
    await change(undefined, (draft) => {
      // Computed again on the draft, because another change may have come in since the check
      // above. `openSchool` must come before `passSchool`: a school shared with the state is
      // frozen, and assigning to it would throw.
      for (const [schoolId, successorId] of successions(draft, time)) {
        const school = openSchool(draft, schoolId);
        passSchool(school, successorId);
        bump(school, time);
      }
    });
  }
  // After a failed sweep, the next change drops the expired records.
  const sweeping = setInterval(() => void sweep().catch(() => {}), SWEEP_MS).unref();

  // Expects a name that `answer` has already found in one of the two tables, which is why the
  // lookups use `!`. Member actions also receive the player's school, taken from the draft;
  // without one the player gets a 409.
  function act(deed: Deed, action: string) {
    if (isAction(actions, action)) return actions[action]!(deed);
    const school = schoolOf(deed.state, deed.playerId);
    if (!school) throw problem(409, "Rejoignez d’abord une école pour participer aux projets communs.");
    return memberActions[action]!(deed, school);
  }

  async function answer(exchange: Exchange, language: { current: unknown }): Promise<true> {
    const { request, path, method, query, response } = exchange;
    const action = path.slice(PREFIX.length);
    const isLook = isAction(looks, action);
    // Name and method are checked before the body is read and the player identified. A refusal
    // here therefore uses the language of the query, even for a POST.
    if (!isLook && !isAction(actions, action) && !isAction(memberActions, action))
      throw problem(404, "Fonction de l’académie introuvable.");
    if (method !== (isLook ? "GET" : "POST")) throw problem(405, "Méthode non autorisée.");
    // `true` means that the request is dealt with, so `handle` passes it on and nothing more is
    // sent from here. The same holds for a missing actor below.
    if (!isLook && !(await exchange.readBody())) return true;
    const { body } = exchange;
    // Written into the shared object so that the `catch` in `handle` can phrase a later refusal in
    // this language. For a POST the body replaces the query's value, even when it has no `lang`.
    if (!isLook) language.current = body.lang;
    const actor = authenticate(exchange);
    if (!actor) return true;
    const { id: playerId, isCurrent } = actor;
    if (!isPlayerId(playerId)) throw problem(400, "Identifiant de profil invalide.");
    // Counted before the action runs, so refused attempts use up the allowance as well.
    countRequest(playerId, ENTRANCES.includes(action) ? "membership" : "action");

    const lang = getUiLanguage(language.current);
    if (isLook) {
      await settled();
      // During the wait, the player may have disconnected this device or deleted the account.
      if (!isCurrent()) throw problem(403, "Le compte n’est plus connecté.");
      return sendJson(response, 200, looks[action]!(committed(), { playerId, lang, now: now(), syncedRoom }, query));
    }
    const reply = await change(playerId, (draft, time) => {
      // A function, so that each call works on the draft's accounts as they are at that moment,
      // including what the action has already changed.
      const room = () => resolveRoom(draft.marketAccounts, playerId, syncedRoom(playerId));
      const profile = getProfile(playerId);
      const deed: Deed = { state: draft, playerId, body, now: time, lang, mayEnd: mayEnd(), profile, room };
      // Taken before the action. A larger number afterwards means that the action opened a ledger
      // account, and only then does the address share count the player. If the share is used up,
      // the throw refuses the whole change.
      const holders = draft.marketAccounts.length;
      const addition = act(deed, action);
      if (draft.marketAccounts.length > holders)
        countHolder(
          draft.marketAccounts.map((account) => account.playerId),
          playerId,
          networkKey(getClientIp(request)),
        );
      // The view is built from the draft after the action, so it shows the result. Fields from the
      // action come last and win over fields of the same name in the view.
      return { ...academyView(draft, { playerId, lang, now: time, syncedRoom }), ...addition };
    });
    return sendJson(response, 200, reply);
  }

  // Weighs the ledger, the synced room and further candidates, and falls back to a new room if
  // none of them gives one.
  const resolve = (playerId: string, candidates: unknown[]): AcademyRoom =>
    resolveRoom(committed().marketAccounts, playerId, syncedRoom(playerId), ...candidates) ??
    AcademyRules.create(playerId);

  return {
    async handle(exchange) {
      if (!exchange.path.startsWith(PREFIX)) return false;
      const { response, server, method, path, query } = exchange;
      response.setHeader("Cache-Control", "no-store");
      const language = { current: query.get("lang") as unknown };
      try {
        return await answer(exchange, language);
      } catch (error) {
        // Problems thrown on purpose go to the player with their own status and message. Other
        // errors are recorded, and the player sees only a general 503.
        const isExpected = isProblem(error);
        if (!isExpected) recordServerError(server, "academy", error, `${method} ${path}`);
        const { status, message } = isExpected
          ? error
          : problem(503, "L’école est momentanément indisponible. Réessayez dans un instant.");
        // `beta` tells the page that this server has an academy. Other servers refuse these requests without it.
        return sendJson(response, status, { ok: false, beta: true, error: tellRefusal(message, language.current) });
      }
    },
    hasPlayer: (playerId) => hasPlayer(committed(), playerId),
    players: () => allPlayers(committed()),
    removePlayer: (playerId, { purge = false } = {}) =>
      change(playerId, (draft, time) => removePlayer(draft, playerId, time, purge)),
    resolveRoom: resolve,
    // Replaces the synced room in a profile by the resolved one, so that an older copy cannot undo
    // what the ledger holds. The given profile is returned unchanged if the resolved room is not
    // valid.
    effectiveProfile(playerId, profile) {
      const hasAccount = committed().marketAccounts.some((account) => account.playerId === playerId);
      // A player who has never opened the academy gets no room.
      if (!profile?.academyRoom && !hasAccount) return profile;
      const synced = profile?.academyRoom;
      const academyRoom = resolve(playerId, [synced]);
      if (!AcademyRules.isValidSnapshot(academyRoom, playerId)) return profile;
      // A run holds for one revision of the room only. If the synced room differs from the
      // resolved one, its run is dropped.
      const academyRun = AcademyRules.matchesSnapshot(synced, academyRoom, playerId)
        ? AcademyRules.normalizeRun(profile?.academyRun, playerId, academyRoom.revision)
        : null;
      return { ...profile, academyRoom, academyRun };
    },
    flush: settled,
    writeWhole,
    close() {
      // Calls the store's `close` from the destructuring above, not this method; a method's name
      // is not in scope inside its own body.
      close();
      clearInterval(sweeping);
    },
  };
}
