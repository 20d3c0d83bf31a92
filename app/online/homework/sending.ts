// Sends homework results to the server. A result is stored on this device until the server has answered. The server counts it
// once, even if it is sent several times.

import { state } from "../../core/game-state.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { octroyerBonusCoffreDevoir } from "../../game/rewards/chest-rewards.ts";
import type { Replies } from "../../rules/replies/replies.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { forget, type HomeworkResult, keep, kept } from "./unsent.ts";

/** Running requests by game id. */
const onTheirWay = new Map<string, Promise<unknown>>();

const isCurrentPlayer = (playerId: string) => viewData().profile.playerId === playerId;

/** True when sending again would not help: the homework has ended or was deleted, or the pupil has left the class. */
function isFinal(error: unknown): boolean {
  const { status = 0, message } = error as RoomRequestError;
  return [400, 403, 404, 410].includes(status) && message !== "Token invalide";
}

type Answer = Replies["POST /api/homework/submit"];

/** Undefined when the server has not accepted the result. A message has then told the player whether it will be sent again. */
export async function sendHomework(result: HomeworkResult): Promise<Answer | undefined> {
  keep(result);
  try {
    return await send(result);
  } catch (error) {
    if (!isCurrentPlayer(result.playerId)) return;
    showOnlineToast(
      isFinal(error)
        ? `⚠️ ${appErrorUi(error)}`
        : runtimeUi("📚 Ton devoir est gardé sur cet appareil. Il partira dès que la connexion reviendra."),
    );
  }
  return;
}

/**
 * Sends the stored results of this player. Never throws. False when the server could not be reached; a result that the server
 * has refused for now stays stored, and does not count as unreachable.
 */
export async function sendKeptHomework(playerId: string): Promise<boolean> {
  let isHeard = true;
  for (const result of kept().filter((result) => result.playerId === playerId))
    await (onTheirWay.get(result.gameId) ?? send(result)).catch(({ status }: RoomRequestError) => {
      if (!status) isHeard = false;
    });
  return isHeard;
}

function send(result: HomeworkResult): Promise<Answer> {
  const answer = deliver(result).finally(() => onTheirWay.delete(result.gameId));
  onTheirWay.set(result.gameId, answer);
  return answer;
}

async function deliver({ playedAt, ...result }: HomeworkResult): Promise<Answer> {
  const { playerId, homeworkId, gameId } = result;
  try {
    const { accountToken = "" } = viewData().profile;
    const playedAgo = Math.max(0, Date.now() - playedAt);
    const reply = await RoomClient.submitHomework(ONLINE_SERVER_URL, { ...result, accountToken, playedAgo });
    forget(gameId);
    if (reply.completed) complete(playerId, homeworkId);
    return reply;
  } catch (error) {
    console.warn("[homework]", error);
    if (isFinal(error)) forget(gameId);
    throw error;
  }
}

function complete(playerId: string, homeworkId: string): void {
  // Prevents a replay, which would no longer count as homework.
  if (state._homeworkReplay?.id === homeworkId) state._homeworkReplay = null;
  if (isCurrentPlayer(playerId)) octroyerBonusCoffreDevoir(homeworkId);
}
