export type CardRarity = "commune" | "rare" | "epique" | "legendaire" | "special";
type CardFamily = "mages" | "savoirs" | "objets" | "lieux" | "creatures";

/** Collections, exchange codes and translations only use the id of a card. Ids must never be changed, reused or removed. */
export interface CardDef {
  /** "01" to "99", "100" to "380", or "s01" for the trophy of a tournament champion. */
  id: string;
  name: string;
  rarity: CardRarity;
  family: CardFamily;
  /** One or two sentences about the notion on the card. */
  lore: string;
}

export type CardRow = readonly [id: string, name: string, rarity: CardRarity, family: CardFamily, lore: string];
