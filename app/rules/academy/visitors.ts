/** Visitors place orders in the room, in the workshop and at the counter of a school. */
export const VISITORS = Object.freeze({
  herbalist: "Lina l’herboriste",
  librarian: "Orion le bibliothécaire",
  cartographer: "Nila la cartographe",
  inventor: "Basile l’inventeur",
  gardener: "Maëlle la jardinière",
  curator: "Éloi le conservateur",
});

export type VisitorId = keyof typeof VISITORS;
