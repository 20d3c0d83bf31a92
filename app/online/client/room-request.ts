// How the tables of operations are written. An operation says in one line which request it is; sending them all alike is
// done here. `rules/replies/` says what the server answers to each line.
import type { Line, NamesIn, Replies } from "../../rules/replies/replies.ts";
import { addressOf, type Values, type ValuesOf } from "../../rules/replies/request-address.ts";
import { type Asker, SENT_FIELDS, type SentField, type SentLine } from "../../rules/replies/requests.ts";
import { accountTokenFor, ensureOnlineAccount, type Player, registerSpeaker } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { _authHeaders, exchangeJson, type Reply, type RequestOptions } from "./transport.ts";

interface Content {
  /** Whose account speaks. If it is the one of this device, the server knows it before it is asked. */
  speaker?: Partial<Player> | undefined;
  body?: object;
}

interface Manner extends Content {
  /** The speaker's token goes into a header even though the body holds it. */
  isTokenInHeader?: true;
  /** The content once the player is registered, with what is known of him. */
  introduce?: (serverUrl: string) => Promise<Content>;
  options?: RequestOptions | undefined;
}

interface RoomRequest<Asked extends Line = Line> extends Manner {
  line: Asked;
  values: Values;
}

type Answer<Asked extends Line> = Promise<Reply & Replies[Asked]>;

/** The operations as they are called: with the address of the server first. */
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
  // An address is kept in many places.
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

/** `ask("GET /api/coop/room/:code", { code, playerId })`: what the path does not name stands behind it. */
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
/** What a request carries, and `More`. */
export type Given<Asked extends SentLine, More extends Name> = Pick<RequestFields, SentField<Asked> | More>;

const pick = (line: SentLine, payload: Partial<RequestFields>, asker: readonly Name[], usual?: object) => ({
  ...usual,
  ...Object.fromEntries(
    [...asker, ...SENT_FIELDS[line]].map((name) => [name, payload[name]]).filter(([, value]) => value !== undefined),
  ),
});

/**
 * Sends what `SENT_FIELDS` names and nothing else of the payload, with the token of `speaker`, the field that names whose
 * account speaks. `usual` holds what is the same each time, or stands in for what is missing. Every `:name` of the path is
 * an argument before the payload.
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

/** The same for a player; without a token, the one of this device is proven by his own. */
export const sendAsPlayer = <Asked extends SentLine>(line: Asked) =>
  sendWith(line, (payload: Given<Asked, keyof Player>) => {
    const speaker = speakerOf(payload);
    return { speaker, body: { ...pick(line, payload, ["playerId"]), accountToken: speaker.accountToken } };
  });

type Known = keyof Player | "playerName" | "nationality" | "recoveryCode";

/** The same, once the player is registered. What is known of the player of this device need not be given. */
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

/** The whole payload. Its token goes into the body and into a header, as some routes want it. */
export const proven = (payload: Partial<Player>): Manner => {
  const speaker = speakerOf(payload);
  return { speaker, isTokenInHeader: true, body: { ...payload, accountToken: speaker.accountToken } };
};

/** Without a token, the player of this device is proven by his own. */
export const speakerOf = ({ playerId, accountToken }: Partial<Player>) => ({
  playerId,
  accountToken: accountTokenFor(playerId, accountToken),
});
