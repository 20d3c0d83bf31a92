// Finds the age groups of a track by its file name. The room server uses the same table.

export type Audience = "primaire" | "college" | "lycee";

const AUDIENCES: readonly Audience[] = ["primaire", "college", "lycee"];

/** Checked in this order, anywhere in the name: "train" also counts as calm music, because it contains "rain". */
const BGM_AUDIENCE_KEYWORDS: Readonly<Record<Audience, readonly string[]>> = {
  primaire: (
    "comptine comptines enfant enfants kids child children ukulele xylophone marimba kalimba fanfare joyeux joyeuse " +
    "dansant dansante sautillant petit petite marmotte ours cartoon fairy lullaby berceuse nursery schtroumpf dora " +
    "barbapapa trotro kermit disney mickey souris lapin chaton oiseau papillon abeille coccinelle circus cirque polka " +
    "carrousel manege"
  ).split(" "),
  college: (
    "lofi electro synth synthwave 8bit chiptune retro pop hiphop trap beat groove anime videogame rpg minecraft mario " +
    "zelda pokemon fortnite drift sport rap drumnbass house edm dubstep skateboard"
  ).split(" "),
  lycee: (
    "piano ambient classical classique study focus meditation meditative rain pluie forest foret calm calme peaceful " +
    "paisible instrumental jazz baroque concentration binaural bach mozart beethoven chopin schubert vivaldi debussy " +
    "satie einaudi"
  ).split(" "),
};

const PREFIXES: Readonly<Record<string, readonly Audience[]>> = {
  pri: ["primaire"],
  col: ["college"],
  lyc: ["lycee"],
  all: AUDIENCES,
};

/** A prefix decides alone. Without one, keywords are used, and without any keyword the track is for all age groups. */
export function classifyTrackAudience(filename: string): Audience[] {
  let stem = filename
    .slice(Math.max(filename.lastIndexOf("/"), filename.lastIndexOf("\\")) + 1)
    .toLowerCase()
    .replace(/\.(mp3|ogg|m4a|aac|wav|flac)$/, "")
    .replace(/[-_]+/g, " ");
  const named = new Set<Audience>();
  for (let match = /^(pri|col|lyc|all)\s/.exec(stem); match; match = /^(pri|col|lyc|all)\s/.exec(stem)) {
    for (const audience of PREFIXES[match[1]!]!) named.add(audience);
    stem = stem.slice(match[0].length);
  }
  if (named.size) return [...named];
  const told = AUDIENCES.filter((audience) =>
    BGM_AUDIENCE_KEYWORDS[audience].some((keyword) => stem.includes(keyword)),
  );
  return told.length ? told : [...AUDIENCES];
}

/** "tous" gives the name without a prefix. */
export function applyAudiencePrefix(filename: string, audience: string): string {
  const bare = filename.replace(/^(?:(?:pri|col|lyc|all)[-_])+/i, "");
  const prefix = Object.keys(PREFIXES).find((key) => key !== "all" && PREFIXES[key]![0] === audience);
  return prefix ? `${prefix}-${bare}` : bare;
}
