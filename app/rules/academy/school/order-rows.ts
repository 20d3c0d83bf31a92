/*
 * Supplies the fixed texts, quantities and rewards of the orders that visitors place with a
 * school. One function returns the campaign rows and the other the repeat rows, whose type is cut
 * from the campaign type so that shared fields cannot drift apart. Both build a new array on each
 * call and share no state, so rows from two calls are equal in content but are not the same
 * objects. The rows hold no progress, and their position in the array carries meaning: moving a
 * row changes the order in which it comes up.
 */
import type { VisitorId } from "../visitors.ts";

/**
 * Pay grows along the campaign: treasuryReward rises with each row, from 12 to 60, while
 * reputationReward and creditsPerItem never fall. With one token rate per thing, a full delivery
 * of "first-outing" brings its depositors 3 × 4 = 12 tokens next to 12 for the treasury, and
 * "star-exhibition" brings them 12 × 8 = 96 next to 60.
 */
export interface CampaignOrderRow {
  /**
   * Distinct within each list and also between the two lists, so an id alone tells which row is
   * meant. Keep that when adding a repeat order that resembles a campaign order.
   */
  readonly id: string;
  readonly title: string;
  /**
   * Must be a key of VISITORS; the compiler rejects an unknown visitor. Each of the six visitors
   * places two campaign orders and one repeat order.
   */
  readonly visitorId: VisitorId;
  /**
   * Player text in French. Some stories spell out the quantities, as "trois boussoles" does for
   * compass: 3 in "first-outing", so a change to requirements can make the story false.
   */
  readonly story: string;
  /**
   * Quantity by recipe id. A recipe that the order does not ask for has no key at all, so reading
   * it gives undefined and not 0. The key type is plain string, so the compiler does not catch a
   * misspelt recipe id.
   */
  readonly requirements: Readonly<Record<string, number>>;
  /** Tokens for the school's treasury. */
  readonly treasuryReward: number;
  /**
   * Runs from 1 to 5 over the campaign. Repeat orders have no such field, so code that handles
   * both kinds of row must not read it without first telling them apart.
   */
  readonly reputationReward: number;
  /** Tokens for the member who deposited a thing, for each thing sold. */
  readonly creditsPerItem: number;
}

/**
 * Leaves out reputationReward and creditsPerItem, so a repeat row carries only a treasury reward,
 * from 18 to 24 for three or four things. Because the fields are picked by name, a new field in
 * CampaignOrderRow does not reach repeat orders until it is listed here as well.
 */
export type RepeatOrderRow = Pick<
  CampaignOrderRow,
  "id" | "title" | "visitorId" | "story" | "requirements" | "treasuryReward"
>;

/** Each order of the campaign is delivered once, in this sequence. */
export const campaignOrderRows = (): readonly CampaignOrderRow[] => [
  {
    id: "first-outing",
    title: "La première sortie de l’école",
    visitorId: "herbalist",
    story:
      "Lina emmène les petits cueillir des champignons. Avec trois boussoles, personne ne prendra racine dans la forêt.",
    requirements: { compass: 3 },
    treasuryReward: 12,
    reputationReward: 1,
    creditsPerItem: 4,
  },
  {
    id: "mirror-library",
    title: "La bibliothèque des reflets",
    visitorId: "librarian",
    story: "Orion a posé un miroir au fond des rayons pour gagner de la place. Depuis, il ne retrouve que les reflets.",
    requirements: { compass: 2, prism: 1 },
    treasuryReward: 16,
    reputationReward: 1,
    creditsPerItem: 4,
  },
  {
    id: "colored-maps",
    title: "Des cartes hautes en couleur",
    visitorId: "cartographer",
    story: "Nila trouve ses cartes trop grises. Deux prismes mettront des couleurs, et une boussole dira où les poser.",
    requirements: { compass: 1, prism: 2 },
    treasuryReward: 18,
    reputationReward: 1,
    creditsPerItem: 4,
  },
  {
    id: "garden-crossing",
    title: "Une passerelle pour le jardin",
    visitorId: "gardener",
    story: "Un ruisseau traverse le jardin de Maëlle, et les canards ne veulent plus porter les arrosoirs.",
    requirements: { compass: 2, bridge: 1 },
    treasuryReward: 22,
    reputationReward: 2,
    creditsPerItem: 4,
  },
  {
    id: "river-picnic",
    title: "Le pique-nique des deux rives",
    visitorId: "herbalist",
    story: "Le pain est sur une rive, la confiture sur l’autre. Lina a faim des deux.",
    requirements: { compass: 1, bridge: 2 },
    treasuryReward: 24,
    reputationReward: 2,
    creditsPerItem: 6,
  },
  {
    id: "invention-fair",
    title: "La foire des inventions",
    visitorId: "inventor",
    story: "Basile a la plus grande table de la foire. Pour l’instant, il n’y a posé que son coude.",
    requirements: { prism: 2, bridge: 1, clock: 1 },
    treasuryReward: 28,
    reputationReward: 2,
    creditsPerItem: 6,
  },
  {
    id: "night-walk",
    title: "La promenade des lanternes",
    visitorId: "cartographer",
    story:
      "Nila guide une promenade dans la nuit. Les prismes feront danser les lanternes, et l’horloge dira quand rentrer.",
    requirements: { compass: 1, prism: 2, clock: 1 },
    treasuryReward: 30,
    reputationReward: 3,
    creditsPerItem: 6,
  },
  {
    id: "clockwork-garden",
    title: "Le jardin à l’heure",
    visitorId: "gardener",
    story: "Chez Maëlle, chaque fleur s’ouvre à son heure. Encore faut-il qu’elles soient d’accord sur l’heure.",
    requirements: { bridge: 2, clock: 2 },
    treasuryReward: 34,
    reputationReward: 3,
    creditsPerItem: 6,
  },
  {
    id: "travelling-school",
    title: "L’école prend le large",
    visitorId: "librarian",
    story: "Orion part en voyage avec toute la bibliothèque, et le chat qui dort dessus. Il reste à préparer la route.",
    requirements: { compass: 2, bridge: 2, clock: 1 },
    treasuryReward: 38,
    reputationReward: 3,
    creditsPerItem: 8,
  },
  {
    id: "museum-opening",
    title: "L’ouverture du musée",
    visitorId: "curator",
    story:
      "Le musée ouvre demain, et les vitrines sont vides. Éloi a déjà coupé le ruban trois fois, pour s’entraîner.",
    requirements: { prism: 3, bridge: 2, clock: 2 },
    treasuryReward: 44,
    reputationReward: 4,
    creditsPerItem: 8,
  },
  {
    id: "school-festival",
    title: "La fête des découvertes",
    visitorId: "inventor",
    story: "Basile prépare la fête de l’école et voudrait un peu de tout. Deux fois, pour être sûr.",
    requirements: { compass: 2, prism: 2, bridge: 2, clock: 2 },
    treasuryReward: 50,
    reputationReward: 4,
    creditsPerItem: 8,
  },
  {
    id: "star-exhibition",
    title: "L’exposition sous les étoiles",
    visitorId: "curator",
    story: "Éloi expose vos plus belles inventions en plein air. Même la lune a réservé une place au premier rang.",
    requirements: { compass: 3, prism: 3, bridge: 3, clock: 3 },
    treasuryReward: 60,
    reputationReward: 5,
    creditsPerItem: 8,
  },
];

/** After the campaign these orders come back in turn. */
export const repeatOrderRows = (): readonly RepeatOrderRow[] => [
  {
    id: "greenhouse-supplies",
    title: "Le rendez-vous de la serre",
    visitorId: "herbalist",
    story: "La serre de Lina a encore grandi, et ses allées aussi. Il lui faut de quoi s’y retrouver.",
    requirements: { compass: 2, bridge: 1 },
    treasuryReward: 18,
  },
  {
    id: "reading-reflections",
    title: "Les reflets de la lecture",
    visitorId: "librarian",
    story: "Orion installe un coin lecture où la lumière tombe juste sur la page.",
    requirements: { compass: 1, prism: 2 },
    treasuryReward: 18,
  },
  {
    id: "travellers-clock",
    title: "L’heure des voyageurs",
    visitorId: "cartographer",
    story:
      "Des voyageurs attendent Nila à deux endroits à la fois. Avec des horloges bien réglées, elle tentera le coup.",
    requirements: { clock: 2, prism: 1 },
    treasuryReward: 20,
  },
  {
    id: "garden-rounds",
    title: "La tournée des jardins",
    visitorId: "gardener",
    story: "Maëlle arrose tous les jardins du quartier, chacun à son heure et sans se mouiller les pieds.",
    requirements: { bridge: 2, clock: 1 },
    treasuryReward: 20,
  },
  {
    id: "inventions-road",
    title: "Les inventions prennent la route",
    visitorId: "inventor",
    story: "Basile part montrer vos inventions de village en village. Sa charrette est prête, lui un peu moins.",
    requirements: { compass: 2, bridge: 1, clock: 1 },
    treasuryReward: 24,
  },
  {
    id: "living-exhibition",
    title: "Une exposition qui se renouvelle",
    visitorId: "curator",
    story: "Éloi change si souvent son exposition que les visiteurs reviennent jouer au jeu des différences.",
    requirements: { prism: 2, bridge: 1, clock: 1 },
    treasuryReward: 24,
  },
];
