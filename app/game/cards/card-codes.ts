// Players exchange cards with short texts, which consist of the card's id and four letters. No server is involved, so any
// well-formed code is accepted. Each device only refuses the codes that it has seen before.
import { secureRandomChars } from "../../core/record/ids-dates.ts";
import { getCardDef } from "./card-catalog.ts";
import type { CardDef } from "./card-def.ts";

/** Without I and O, which look like 1 and 0. */
const CODE_NONCE_CHARS = "ABCDEFGHJKLMNPQRSTUVWXYZ";

interface CardCode {
  code: string;
  cardId: string;
  nonce: string;
  card: CardDef;
}

/** Null for a card that cannot be given away. */
export function genererCodeCarte(cardId: string | number): string | null {
  const id = String(cardId).padStart(2, "0");
  const card = getCardDef(id);
  if (!card || card.rarity === "special") return null;
  return id + secureRandomChars(CODE_NONCE_CHARS, 4);
}

/** Reads a typed or scanned code. I and O are accepted, although new codes do not contain them. */
export function decoderCodeCarte(text: unknown): CardCode | null {
  const code = String(text ?? "")
    .toUpperCase()
    .replace(/\s/g, "");
  const [, cardId = "", nonce = ""] = /^(\d{2,3})([A-Z]{4})$/.exec(code) ?? [];
  const card = getCardDef(cardId);
  return card && { code, cardId, nonce, card };
}
