// The room as a picture, shown while the 3D view loads and on devices without 3D.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyClassroom } from "../../rules/academy/classroom/classroom.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { furnitureArt, pupilArt } from "../session/academy-pictures.ts";
import { academyText } from "../session/academy-text.ts";
import type { RoomState } from "./room-state.ts";

/** Position of each piece in percent of the picture. */
const PLACES = { desks: [20, 70], board: [68, 33], library: [80, 62], decor: [36, 39] } as const;
/** Positions of the apprentices in percent, in the order of their arrival. */
const STANDS = [
  ...([
    [47, 77],
    [62, 80],
    [38, 84],
    [54, 88],
    [69, 90],
    [31, 92],
    [46, 94],
    [61, 95],
  ] as const),
];

/** The apprentices who are not on an expedition. */
export function presentPupils(room: AcademyRoom) {
  // Without an expedition the team is empty, and everyone who has arrived counts as present.
  const away = room.journey.expedition?.team ?? [];
  // Cutting the list comes before filtering. With four arrivals, two of them travelling, two
  // remain; filtering first would fill the gaps with apprentices who have not arrived yet.
  return AcademyRules.APPRENTICES.slice(0, AcademyRules.stats(room).apprentices).filter(({ id }) => !away.includes(id));
}

/** `colour`: the colour of an open preview. */
export function illustratedRoom(room: AcademyRoom, colour: RoomState["colour"]): Markup {
  // These figures follow the room passed in. roomScene passes a copy with the previewed level
  // already raised, so the picture and its description are worked out from the preview too.
  const { upgradeCount, roomLevel } = AcademyRules.stats(room);
  const pupils = presentPupils(room);
  const away = room.journey.expedition?.team.length ?? 0;
  // The `!` needs room.specialty to be an id known to the rules; an unknown one would throw here.
  const specialty = academyText(AcademyRules.specialty(room.specialty)!.name);
  // The part about the expedition is left out when nobody is away. With five arrivals and two
  // travelling, the text speaks of 3 in the room and 2 on expedition. `v1` also selects between
  // the singular and the plural.
  const counted = away
    ? runtimeUi("{v0}/12 améliorations · {v1} {v1|apprenti|apprentis} en salle · {v2} en expédition", {
        v0: upgradeCount,
        v1: pupils.length,
        v2: away,
      })
    : runtimeUi("{v0}/12 améliorations · {v1} {v1|apprenti|apprentis} en salle", {
        v0: upgradeCount,
        v1: pupils.length,
      });
  const name = runtimeUi("Classe enchantée, {v0}, niveau {v1}", { v0: specialty, v1: roomLevel });
  // With role="img" assistive technology treats everything inside as one picture, so the label has
  // to carry the name, the level and the counts. Each id in UPGRADES needs an entry in PLACES.
  // Pupils take their stand by their index among those present, so the others move up when one
  // leaves; there are eight stands, and a ninth pupil would need another.
  return html`<div class="academy-picture" role="img" aria-label="${sentences(name, counted)}" data-room-level="${roomLevel}" style="${roomColours(room, colour)}">${backdrop}
${AcademyRules.UPGRADES.map(({ id }) => {
  const [x, y] = PLACES[id];
  const level = room.upgrades[id];
  return html`<span class="academy-object" data-academy-object data-station="${id}" data-level="${level}" style="--x:${x}%;--y:${y}%">${furnitureArt(id, level)}<small class="num">${level}/3</small></span>`;
})}
${pupils.map(({ id }, i) => {
  const [x, y] = STANDS[i]!;
  return html`<span class="academy-standing" style="--x:${x}%;--y:${y}%">${pupilArt(id)}</span>`;
})}</div>`;
}

/** The colours chosen by the player, or those of the ambience. */
function roomColours(room: AcademyRoom, colour: RoomState["colour"]): string {
  const { wall, floor, accent } = AcademyRules.ambience(room.journey.ambience)!;
  // The preview is spread last and replaces just its own part: with a wall colour being tried, the
  // floor keeps its saved choice. A `colour` of null adds nothing.
  const own = { ...AcademyClassroom.normalize(room.classroom), ...(colour && { [colour.part]: colour.choice }) };
  // A choice for which the classroom has no entry falls back to the colour of the ambience. The
  // accent can't be chosen separately and comes straight from the ambience.
  const colours = {
    wall: AcademyClassroom.wall(own.wall)?.color ?? wall,
    floor: AcademyClassroom.floor(own.floor)?.color ?? floor,
    accent,
  };
  // The result is a style value of the form "--room-wall:…;--room-floor:…;--room-accent:…". The
  // keys of `colours` thus become part of the CSS variable names, and renaming one breaks the
  // styles that use it.
  return Object.entries(colours)
    .map(([name, colour]) => `--room-${name}:${colour}`)
    .join(";");
}

/** Walls, floor and a window. The window shows night in the dark theme. */
const backdrop = html`<svg class="academy-backdrop" viewBox="0 0 1000 560" preserveAspectRatio="none" aria-hidden="true" focusable="false">
<path class="is-wall" d="M0 0H1000V400H0Z"/><path class="is-shade" d="M0 0H90V336L0 400ZM1000 0H910V336L1000 400Z"/>
<path class="is-accent" d="M90 318H910V336H90ZM0 376L90 318V336L0 398ZM1000 376L910 318V336L1000 398Z"/>
<path class="is-floor" d="M90 336H910L1000 398V560H0V398Z"/>
<path class="is-planks" d="M0 436H1000M0 486H1000M260 336L150 560M420 336L380 560M580 336L620 560M740 336L850 560"/>
<g class="is-window"><path class="is-sky" d="M118 226V112Q118 46 184 46T250 112V226Z"/><path class="is-hill" d="M118 226V192Q168 150 204 178Q228 166 250 186V226Z"/><circle class="is-sun" cx="212" cy="96" r="17"/><path class="is-frame" d="M118 226V112Q118 46 184 46T250 112V226ZM184 46V226M118 140H250M106 228H262"/></g>
<path class="is-beam" d="M118 226H250L430 560H150Z"/>
<ellipse class="is-rug" cx="510" cy="470" rx="250" ry="60"/><ellipse class="is-rug-line" cx="510" cy="470" rx="222" ry="49"/>
</svg>`;
