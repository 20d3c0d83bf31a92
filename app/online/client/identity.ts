// The identity that a request is sent with. The page creates identities itself, so a server may not know this one: the first
// request to a server that needs an account registers it there.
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

/** The credentials of one request. For the player of this device, missing ones are taken from the profile. */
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
  /** The player's progress. Without it, the request only registers the device. */
  profileData?: object;
  /** Asks for the games of the player's other devices too. */
  games?: boolean;
}

export type SyncReply = AccountReplies["POST /api/account/sync"];

interface Registration {
  sentCode: string;
  reply: Promise<SyncReply>;
}

/** The key consists of server, player and token. Entries last until the page is closed. */
const accountRegistrations = new Map<string, Registration>();

/** The profile of this device, or null if it belongs to another player than `playerId`. */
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

/** Whether a server has ever confirmed experience of this player: only then `epoch` is set. */
export const hasHadAccount = (): boolean => Boolean(recordOf(viewData().stats.xpLedger)["epoch"]);

/** Registers the account, and uploads the player's progress if `profileData` is given. */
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
 * Bypasses the network policy, so ask the player first. It registers no account beforehand. The caller must mark the profile as
 * deleted, or the next request registers the account again.
 */
export async function deleteAccount(serverUrl: string, { playerId, accountToken = "" }: Player): Promise<Reply> {
  const reply = await exchangeConfirmed<Reply>(addressOf(serverUrl, "POST /api/account/delete", {}), {
    method: "POST",
    body: JSON.stringify({ playerId, accountToken }),
  });
  accountRegistrations.delete(registrationKeyFor(serverUrl, playerId, accountToken));
  return reply;
}

/** Completes the payload with the player's credentials, and registers the account if it belongs to this device. */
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
    // Rankings show this name to everybody, so the real name in the profile is never used.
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
  // The cached reply may be older than the recovery code that the player has now.
  if (!newRecoveryCode || identity.recoveryCode !== sentCode) return identity;
  if (current.recoveryCode === sentCode) saveProfile({ recoveryCode: newRecoveryCode });
  return { ...identity, recoveryCode: newRecoveryCode };
}

/** Requests that start together share one registration. A failed one is removed, so that the next request tries again. */
function register(serverUrl: string, identity: AccountIdentity): Registration {
  // Without the progress, which would overwrite newer progress from another device.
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
 * Registers the player of this device before a request with his own token. For other players the server's route decides alone.
 * Returns a function to call when the server refuses the credentials: the next request then registers again.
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
