// As whom a request speaks. The page makes its identity itself, so a server may never have heard of it: the first request
// that carries it to a server registers it there.
import { recordOf } from "../../core/record/record-shapes.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import type { AccountReplies } from "../../rules/replies/account-replies.ts";
import { addressOf } from "../../rules/replies/request-address.ts";
import { requestError, staleAccountError } from "./request-error.ts";
import { exchangeConfirmed, exchangeJson, type Reply, type RequestOptions } from "./transport.ts";

export interface Player {
  playerId: string;
  accountToken?: string;
}

/** The credentials of one request. What is missing comes from the player of this device, if it is about him. */
interface AccountIdentity {
  playerId: string;
  accountToken: string;
  recoveryCode: string;
  playerName: string;
  nationality: string;
}

interface SyncRequest extends Player {
  recoveryCode?: string;
  playerName?: string;
  nationality?: string;
  /** The progress of the player. Without it the device only registers. */
  profileData?: object;
  /** The answer shall hold the games of the other devices too. */
  games?: boolean;
}

export type SyncReply = AccountReplies["POST /api/account/sync"];

interface Registration {
  sentCode: string;
  reply: Promise<SyncReply>;
}

/** By server, player and token. They live as long as the page. */
const accountRegistrations = new Map<string, Registration>();

/** The player of this device, if it is this one. */
export function localProfile(playerId = ""): Readonly<SavedProfile> | null {
  try {
    const { profile } = viewData();
    return !playerId || profile.playerId === playerId ? profile : null;
  } catch {
    return null;
  }
}

export const accountTokenFor = (playerId?: string, accountToken?: string): string =>
  accountToken || (playerId && localProfile(playerId)?.accountToken) || "";

const registrationKeyFor = (serverUrl: string, playerId: string, accountToken: string) =>
  JSON.stringify([normalizeHostUrl(serverUrl), playerId, accountToken]);

function refuseDeleted(profile: Readonly<SavedProfile> | null): void {
  if (profile?.remoteAccountDeleted)
    throw requestError("Compte supprimé : créez explicitement un nouveau compte pour revenir en ligne", {
      status: 410,
    });
}

/** The experience names the account that has confirmed some of it. */
export const hasHadAccount = (): boolean => Boolean(recordOf(viewData().stats.xpLedger)["epoch"]);

/** Registers the account, and brings the player's progress when there is some. */
export async function syncAccount(
  serverUrl: string,
  { playerId, accountToken, recoveryCode, playerName, nationality, profileData, games }: SyncRequest,
  options: RequestOptions = {},
): Promise<SyncReply> {
  refuseDeleted(localProfile(playerId));
  const body = { playerId, accountToken, recoveryCode, playerName, nationality, profileData, games };
  const url = addressOf(serverUrl, "POST /api/account/sync", {});
  return exchangeJson(url, { ...options, method: "POST", body: JSON.stringify(body) });
}

/**
 * Passes the network policy: ask the player first. Nothing else leaves for it, so nobody is registered to be deleted. The
 * account stays deleted on this device only when the caller marks its profile.
 */
export async function deleteAccount(serverUrl: string, { playerId, accountToken = "" }: Player): Promise<Reply> {
  const reply = await exchangeConfirmed<Reply>(addressOf(serverUrl, "POST /api/account/delete", {}), {
    method: "POST",
    body: JSON.stringify({ playerId, accountToken }),
  });
  accountRegistrations.delete(registrationKeyFor(serverUrl, playerId, accountToken));
  return reply;
}

/** The payload with what is known of its player, who is registered afterwards if he is the one of this device. */
export async function ensureOnlineAccount<T extends Partial<AccountIdentity>>(
  serverUrl: string,
  payload: T,
): Promise<T & AccountIdentity> {
  const profile = localProfile(payload.playerId);
  refuseDeleted(profile);
  const isLocal =
    profile?.playerId &&
    profile.accountToken &&
    (payload.accountToken || profile.accountToken) === profile.accountToken;
  const local = isLocal ? profile : undefined;
  const identity = {
    ...payload,
    playerId: payload.playerId || profile?.playerId || "",
    accountToken: payload.accountToken || profile?.accountToken || "",
    recoveryCode: payload.recoveryCode || local?.recoveryCode || "",
    // Rankings show it to everybody: never the first and last name that stand in the profile.
    playerName: payload.playerName || local?.onlinePseudo || (local ? "Joueur" : ""),
    nationality: payload.nationality || local?.nationality || "",
  };
  const { playerId, accountToken } = identity;
  if (!playerId || !accountToken) throw requestError("Compte en ligne incomplet");
  if (!local?.recoveryCode) return identity;

  const { sentCode, reply } = register(serverUrl, identity);
  const { newRecoveryCode } = await reply;
  const current = localProfile(playerId);
  if (current?.accountToken !== accountToken || current.remoteAccountDeleted) throw staleAccountError();
  // The reply is kept; by now the player may have got a third code.
  if (!newRecoveryCode || identity.recoveryCode !== sentCode) return identity;
  if (current.recoveryCode === sentCode) saveProfile({ recoveryCode: newRecoveryCode });
  return { ...identity, recoveryCode: newRecoveryCode };
}

/** Requests that start together share one registration; one that failed is tried again by the next. */
function register(serverUrl: string, identity: AccountIdentity): Registration {
  // Without the progress: it would write over what another device has brought.
  const { playerId, accountToken, recoveryCode, playerName, nationality } = identity;
  const key = registrationKeyFor(serverUrl, playerId, accountToken);
  const known = accountRegistrations.get(key);
  if (known) return known;
  const reply = syncAccount(serverUrl, { playerId, accountToken, recoveryCode, playerName, nationality });
  const registration = { sentCode: recoveryCode, reply };
  accountRegistrations.set(key, registration);
  reply.catch(() => {
    if (accountRegistrations.get(key) === registration) accountRegistrations.delete(key);
  });
  return registration;
}

/**
 * Only for the player of this device and his own token: whoever else speaks is judged by the route alone. Gives what a
 * refusal is told to.
 */
export async function registerSpeaker(
  serverUrl: string,
  { playerId, accountToken }: Partial<Player> = {},
): Promise<(() => void) | undefined> {
  const profile = playerId ? localProfile(playerId) : null;
  if (!playerId || !profile?.recoveryCode || !accountToken || profile.accountToken !== accountToken) return;
  await ensureOnlineAccount(serverUrl, { playerId, accountToken });
  const key = registrationKeyFor(serverUrl, playerId, accountToken);
  return () => void accountRegistrations.delete(key);
}
