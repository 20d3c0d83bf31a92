// Helpers for the tables of operations. An operation describes one request; the sending is the same for all and is done here.
// The answers are typed in `rules/replies/`.
import type { Line, NamesIn, Replies } from "../../rules/replies/replies.ts";
import { addressOf, type Values, type ValuesOf } from "../../rules/replies/request-address.ts";
import { type Asker, SENT_FIELDS, type SentField, type SentLine } from "../../rules/replies/requests.ts";
import { accountTokenFor, ensureOnlineAccount, type Player, registerSpeaker } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { _authHeaders, exchangeJson, type Reply, type RequestOptions } from "./transport.ts";

interface Content {
  /** The account that the request is made for. If it is the player of this device, it is registered first. */
  speaker?: Partial<Player> | undefined;
  body?: object;
}

interface Manner extends Content {
  /** Sends the token in a header although the body contains it too. */
  isTokenInHeader?: true;
  /** Registers the player first, then returns the content completed with the player's credentials. */
  introduce?: (serverUrl: string) => Promise<Content>;
  options?: RequestOptions | undefined;
}

interface RoomRequest<Asked extends Line = Line> extends Manner {
  line: Asked;
  values: Values;
}

type Answer<Asked extends Line> = Promise<Reply & Replies[Asked]>;

/** The operations as callers see them, with the server's address as the first argument. */
type Operations<Table> = {
  [Name in keyof Table]: Table[Name] extends (...values: infer Values) => RoomRequest<infer Asked>
    ? (serverUrl: string, ...values: Values) => Answer<Asked>
    : never;
};

export const operations = <Table extends Readonly<Record<string, (...values: never[]) => RoomRequest>>>(
  table: Table,
): Operations<Table> =>
  Object.fromEntries(
    Object.entries(table).map(([name, request]) => [
      name,
      async (serverUrl: string, ...values: never[]) => sendRequest(serverUrl, request(...values)),
    ]),
  ) as Operations<Table>;

export async function sendRequest<Asked extends Line>(
  serverUrl: string,
  { line, values, introduce, isTokenInHeader, options, ...content }: RoomRequest<Asked>,
): Answer<Asked> {
  const { speaker, body } = introduce ? await introduce(serverUrl) : content;
  // A header rather than the address, because addresses are logged and kept in many places.
  const token = isTokenInHeader || !body ? speaker?.accountToken : "";
  return exchangeJson(
    addressOf(serverUrl, line, values as ValuesOf<Asked>),
    {
      ...options,
      method: line.split(" ")[0]!,
      headers: _authHeaders(token, options?.headers),
      ...(body && { body: JSON.stringify(body) }),
    },
    () => registerSpeaker(serverUrl, speaker),
  );
}

/** `ask("GET /api/coop/room/:code", { code, playerId })`: values that are not in the path go into the query. */
export const ask = <Asked extends Line>(line: Asked, values: ValuesOf<Asked>, manner?: Manner): RoomRequest<Asked> => ({
  line,
  values,
  ...manner,
});

type Texts<Names> = { [Name in keyof Names]: string };
type Send<Asked extends Line, Payload> = (
  ...values: [...names: Texts<NamesIn<Asked>>, payload: Payload]
) => RoomRequest<Asked>;

const sendWith =
  <Asked extends Line, Payload>(line: Asked, mannerOf: (payload: Payload) => Manner): Send<Asked, Payload> =>
  (...given) => {
    const names = line.match(/:\w+/g) ?? [];
    const values = Object.fromEntries(names.map((name, i) => [name.slice(1), given[i] as string]));
    return { line, values, ...mannerOf((given[names.length] ?? {}) as Payload) };
  };

type Name = keyof RequestFields;
/** The fields that the request sends, and those in `More`. */
export type Given<Asked extends SentLine, More extends Name> = Pick<RequestFields, SentField<Asked> | More>;

const pick = (line: SentLine, payload: Partial<RequestFields>, asker: readonly Name[], usual?: object) => ({
  ...usual,
  ...Object.fromEntries(
    [...asker, ...SENT_FIELDS[line]].map((name) => [name, payload[name]]).filter(([, value]) => value !== undefined),
  ),
});

/**
 * Sends the payload's fields that `SENT_FIELDS` lists for this line, and no others. `speaker` is the field with the id of the
 * account that the request is made for; its token is added. `usual` holds constant or default fields. Every `:name` of the path
 * becomes an argument before the payload.
 */
export const send = <Asked extends SentLine, Speaker extends Exclude<Asker, "accountToken">>(
  line: Asked,
  speaker: Speaker,
  usual?: object,
) =>
  sendWith(line, (payload: Given<Asked, Speaker | "accountToken">) => ({
    speaker: { playerId: payload[speaker], accountToken: payload.accountToken },
    body: pick(line, payload, [speaker, "accountToken"], usual),
  }));

/** Like `send`, for `playerId`. If the token is missing, the one of this device's player is used. */
export const sendAsPlayer = <Asked extends SentLine>(line: Asked) =>
  sendWith(line, (payload: Given<Asked, keyof Player>) => {
    const speaker = speakerOf(payload);
    return { speaker, body: { ...pick(line, payload, ["playerId"]), accountToken: speaker.accountToken } };
  });

type Known = keyof Player | "playerName" | "nationality" | "recoveryCode";

/** Like `sendAsPlayer`, but registers the player first. The credentials of this device's player may be omitted. */
export const sendIntroduced = <Asked extends SentLine>(line: Asked, usual?: object) =>
  sendWith(
    line,
    (payload: Pick<RequestFields, Exclude<SentField<Asked>, Known>> & Partial<Pick<RequestFields, Known>>) => ({
      introduce: async (serverUrl) => {
        const speaker = await ensureOnlineAccount(serverUrl, payload);
        return { speaker, body: pick(line, speaker, ["playerId", "accountToken"], usual) };
      },
    }),
  );

/** Sends the whole payload, with the token in the body and in a header, as some routes require. */
export const proven = (payload: Partial<Player>): Manner => {
  const speaker = speakerOf(payload);
  return { speaker, isTokenInHeader: true, body: { ...payload, accountToken: speaker.accountToken } };
};

/** If the token is missing, the one of this device's player is used. */
export const speakerOf = ({ playerId, accountToken }: Partial<Player>) => ({
  playerId,
  accountToken: accountTokenFor(playerId, accountToken),
});
