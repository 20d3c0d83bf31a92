// Gives and receives cards. The copy and its code are stored in the same save, so that no copy is lost or doubled.
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { type SentCard, USED_CODES_KEPT } from "../../rules/card-merge.ts";
import { decoderCodeCarte, genererCodeCarte } from "./card-codes.ts";
import type { CardDef } from "./card-def.ts";
import { cardCountInState, getCardsState, putCard } from "./card-state.ts";

const SENT_KEPT = 100;
const CODE_ATTEMPTS = 16;

/** The trophy of a champion cannot be given away. */
export const isCardTransferable = (card: CardDef | null): card is CardDef => card !== null && card.rarity !== "special";

/** Oldest first. Invalid entries stay in the record but are not shown. */
export const getCardTransferHistory = (state = getCardsState()): SentCard[] =>
  state.sentTransfers.filter((sent) => {
    const decoded = isStorageRecord(sent) && decoderCodeCarte(sent.code);
    return decoded && decoded.cardId === sent.cardId;
  });

export type SendRefusal = "last copy" | "no code" | "not saved";

/** Removes one copy and returns its code. */
export function sendCard({ id }: CardDef): { code: string } | { refusal: SendRefusal } {
  const data = loadData();
  const state = getCardsState(data);
  const count = cardCountInState(state, id);
  if (count < 2) return { refusal: "last copy" };

  const taken = new Set([...state.usedCodes, ...state.sentTransfers.map((sent) => sent?.code)]);
  let code: string | null = null;
  for (let attempt = 0; attempt < CODE_ATTEMPTS && !code; attempt++) {
    const drawn = genererCodeCarte(id);
    if (drawn && !taken.has(drawn)) code = drawn;
  }
  if (!code) return { refusal: "no code" };

  state.collection[id] = count - 1;
  const sent = { cardId: id, code, sentAt: new Date().toISOString() };
  state.sentTransfers = [...state.sentTransfers, sent].slice(-SENT_KEPT);
  return saveData(data) ? { code } : { refusal: "not saved" };
}

export type ReceiveRefusal = "no card code" | "used" | "own code" | "not saved";

/** Adds the card of a typed or scanned code. `count` is the new number of copies. */
export function receiveCard(text: string): { card: CardDef; count: number } | { refusal: ReceiveRefusal } {
  const decoded = decoderCodeCarte(text);
  if (!decoded) return { refusal: "no card code" };
  const { code, card } = decoded;
  const data = loadData();
  const state = getCardsState(data);
  if (state.usedCodes.includes(code)) return { refusal: "used" };
  if (getCardTransferHistory(state).some((sent) => sent.code === code)) return { refusal: "own code" };

  putCard(state, card.id, new Date().toISOString());
  state.usedCodes = [...state.usedCodes, code].slice(-USED_CODES_KEPT);
  return saveData(data) ? { card, count: cardCountInState(state, card.id) } : { refusal: "not saved" };
}
