// The two mascots, drawn from a few shapes: Léa, a red fox, and Max, a sand fox with larger ears.
// mascot() returns an SVG text, 264 × 276.
type Who = "lea" | "max";
/**
 * The as const keeps the literal names, so Face below is a union of them and not string. A name
 * added here does not compile until POSES has a row for it, but eyes() and mouth() would quietly
 * give it the idle drawing through their default case.
 */
export const FACES = ["idle", "happy", "celebrate", "sad", "thinking"] as const;
type Face = (typeof FACES)[number];
type Side = "left" | "right";
/**
 * Both coats need the same keys, because the helpers take either one through this type and read
 * the colours without asking who is drawn.
 */
type Coat = (typeof COATS)[Who];

const COATS = {
  lea: {
    fur: "#ff8b3d",
    shade: "#ee6f22",
    cream: "#fff0dc",
    creamShade: "#ffdcb4",
    tip: "#fff0dc",
    ear: "#5b2a2a",
    paw: "#7a3524",
    ink: "#241a2e",
    cheek: "#ff9d84",
    cloth: "#7c6cf2",
    clothShade: "#6150d8",
    stitch: "#ece8ff",
  },
  max: {
    fur: "#e9b872",
    shade: "#d59b4e",
    cream: "#fff6e6",
    creamShade: "#f6dfb8",
    tip: "#6b4630",
    ear: "#6b4630",
    paw: "#6b4630",
    ink: "#241a2e",
    cheek: "#f4a07d",
    cloth: "#23a698",
    clothShade: "#178578",
    stitch: "#dcfff8",
  },
};

/**
 * Angles are in degrees, and a positive one turns clockwise. A negative tail value therefore
 * raises the tail, and a positive ears value makes the ears droop. mascot() divides lift by 3, so
 * 12 moves the head up by 4 and -4 moves it down by about 1.3. The arm poses are plain strings:
 * "down" has no case in arm(), so a misspelt pose is drawn as a lowered arm.
 */
const POSES: Record<Face, { ears: number; tail: number; tilt: number; lift: number; left: string; right: string }> = {
  idle: { ears: 0, tail: 0, tilt: 0, lift: 0, left: "down", right: "hip" },
  happy: { ears: -4, tail: -8, tilt: 4, lift: 3, left: "down", right: "wave" },
  celebrate: { ears: -8, tail: -16, tilt: 0, lift: 12, left: "up", right: "up" },
  sad: { ears: 34, tail: 26, tilt: -5, lift: -4, left: "down", right: "down" },
  thinking: { ears: 6, tail: 6, tilt: -6, lift: 0, left: "down", right: "chin" },
};

function ear(who: Who, c: Coat, side: Side, drop: number): string {
  const big = who === "max";
  const outer = big
    ? "M72 76C50 62 34 34 36 8C36 1 43 -2 49 2C76 16 100 34 108 60Z"
    : "M66 74C54 58 48 32 52 12C53 5 60 3 65 8C82 20 98 36 106 56Z";
  const inner = big ? "M72 66C60 54 50 36 49 18C66 28 84 42 92 58Z" : "M70 64C63 52 60 36 62 22C74 32 84 42 92 54Z";
  // Transforms apply from right to left: the ear first turns around (84, 70) in left-hand
  // coordinates, then x becomes 240 - x. That way one drop value bends both ears outwards by the
  // same angle. In the other order the right ear would turn around a point on the left.
  const flip = side === "right" ? "translate(240 0) scale(-1 1) " : "";
  return `<g transform="${flip}rotate(${-drop} 84 70)"><path d="${outer}" fill="${side === "right" ? c.shade : c.fur}"/><path d="${inner}" fill="${c.ear}"/></g>`;
}

function eyes(face: Face, c: Coat): string {
  // The factor r scales the eye and its upper highlight, while the offsets and the small lower
  // highlight stay fixed. With r = 0.92 the ellipse has radii 8.28 and 10.58.
  const dot = (x: number, y: number, r = 1) =>
    `<ellipse cx="${x}" cy="${y}" rx="${9 * r}" ry="${11.5 * r}" fill="${c.ink}"/><circle cx="${x + 3}" cy="${y - 4.5}" r="${3.4 * r}" fill="#fff"/><circle cx="${x - 3}" cy="${y + 4}" r="1.6" fill="#fff" opacity=".7"/>`;
  const line = (d: string, w = 5.5) =>
    `<path d="${d}" fill="none" stroke="${c.ink}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
  switch (face) {
    case "happy":
      return line("M80 104Q91 90 102 104") + line("M138 104Q149 90 160 104");
    case "celebrate":
      return line("M81 92L99 101L81 110") + line("M159 92L141 101L159 110");
    case "sad":
      return (
        dot(91, 106, 0.92) + dot(149, 106, 0.92) + line("M76 90Q86 82 98 83", 4.5) + line("M164 90Q154 82 142 83", 4.5)
      );
    // Both eyes sit 4 further right and 4 higher than in the idle face, and the right brow is
    // raised. The lashes in mascot() have their own coordinates for this shift, so the two must
    // change together.
    case "thinking":
      return (
        dot(95, 98, 0.95) + dot(153, 98, 0.95) + line("M82 80Q92 76 102 80", 4.5) + line("M142 74Q154 66 164 73", 4.5)
      );
    // This is the idle face. Its eye centres are also the centres of the glasses in mascot().
    default:
      return dot(91, 102) + dot(149, 102);
  }
}

function mouth(face: Face, c: Coat): string {
  const line = (d: string) =>
    `<path d="${d}" fill="none" stroke="${c.ink}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>`;
  // The tongue is painted over the mouth without a clip, so its outline has to stay inside the
  // mouth. Both reach the same lowest point, y = 157 for happy and 162 for celebrate.
  const open = (d: string, tongue: string) => `<path d="${d}" fill="#7c2230"/><path d="${tongue}" fill="#ff8d8d"/>`;
  switch (face) {
    case "happy":
      return open(
        "M104 139Q120 145 136 139Q134 157 120 157T104 139Z",
        "M111 151Q120 145 129 151Q125 157 120 157T111 151Z",
      );
    case "celebrate":
      return open(
        "M101 138Q120 145 139 138Q138 162 120 162T101 138Z",
        "M109 154Q120 146 131 154Q126 162 120 162T109 154Z",
      );
    case "sad":
      return line("M109 150Q120 142 131 150");
    case "thinking":
      return line("M112 146Q120 147 129 142");
    default:
      return line("M106 141Q113 148 120 141Q127 148 134 141");
  }
}

function arm(pose: string, side: Side, c: Coat): string {
  const flip = side === "right" ? 'transform="translate(240 0) scale(-1 1)"' : "";
  // The sleeve is one thick round-ended stroke, and the paw is painted second to cover its end.
  // Coordinates are for the left arm; flip mirrors them for the right one, which also takes the
  // darker cloth.
  const limb = (d: string, px: number, py: number) =>
    `<g ${flip}><path d="${d}" fill="none" stroke="${side === "right" ? c.clothShade : c.cloth}" stroke-width="20" stroke-linecap="round"/><circle cx="${px}" cy="${py}" r="11" fill="${c.paw}"/></g>`;
  switch (pose) {
    case "up":
      return limb("M92 186Q62 178 46 156", 38, 145);
    case "wave":
      return limb("M92 188Q66 184 48 164", 40, 153);
    case "chin":
      return limb("M92 192Q70 200 88 180", 99, 168);
    case "hip":
      return limb("M92 188Q72 198 84 212", 90, 216);
    default:
      return limb("M92 188Q78 200 80 214", 81, 222);
  }
}

export function mascot(who: Who, face: Face): string {
  const c = COATS[who];
  const p = POSES[face];
  const girl = who === "lea";
  // The template tests each side twice, once negated, so an arm is drawn exactly once, before or
  // after the head. A new pose that crosses the face must be listed here as well as in arm().
  const raised = ["up", "wave", "chin"]; // drawn in front of the head
  const tail = `<g transform="rotate(${p.tail} 150 226)"><path d="M142 236C176 240 214 222 220 184C224 160 212 140 200 134C192 130 188 138 190 146C194 168 176 190 146 200Z" fill="${c.shade}"/><path d="M220 184C224 160 212 140 200 134C192 130 188 138 190 146C192 156 189 166 183 174C192 186 208 190 220 184Z" fill="${c.tip}"/></g>`;
  const body = `<path d="M120 160C150 160 164 192 164 222C164 240 146 248 120 248S76 240 76 222C76 192 90 160 120 160Z" fill="${c.cloth}"/><path d="M120 160C150 160 164 192 164 222C164 240 146 248 120 248Z" fill="${c.clothShade}"/>`;
  // the sign on the jumper: plus for Léa, times for Max
  const sign = `<g transform="translate(120 212)${girl ? "" : " rotate(45)"}"><path d="M-11 0H11M0 -11V11" stroke="${c.stitch}" stroke-width="6.5" stroke-linecap="round"/></g>`;
  const feet = `<ellipse cx="100" cy="246" rx="17" ry="10" fill="${c.paw}"/><ellipse cx="140" cy="246" rx="17" ry="10" fill="${c.paw}"/>`;
  const collar = `<path d="M84 170Q120 190 156 170Q160 180 152 186Q120 200 88 186Q80 180 84 170Z" fill="${c.stitch}" opacity=".9"/>`;
  // This outline is only a clip: the fur, the darker right half and the cream muzzle are larger
  // shapes cut to it, so they share one exact edge.
  const head = `M120 44C158 44 184 64 190 94Q196 108 212 122C216 126 214 131 209 132Q192 134 184 140C170 156 148 166 120 166S70 156 56 140Q48 134 31 132C26 131 24 126 28 122Q44 108 50 94C56 64 82 44 120 44Z`;
  // Ids are shared by a whole HTML page, so the clip carries the mascot and the face, as in
  // h-lea-happy. With one fixed id, inlined pictures could take each other's clip.
  const id = `${who}-${face}`;
  const tuft = girl
    ? `<path d="M104 48C104 34 118 26 132 30C126 34 126 38 130 42C138 38 146 40 150 46C140 44 134 50 128 56Z" fill="${c.shade}"/>`
    : `<path d="M100 50L108 32L116 44L126 28L132 44L144 36L142 54Z" fill="${c.shade}"/>`;
  // Lashes belong to the faces with round eyes; happy and celebrate draw the eyes as lines.
  const lashes =
    girl && (face === "idle" || face === "sad" || face === "thinking")
      ? `<path d="${face === "thinking" ? "M86 91L80 87M162 91L168 87" : "M82 95L75 91M158 95L165 91"}" stroke="${c.ink}" stroke-width="4" stroke-linecap="round"/>`
      : "";
  const glasses = girl
    ? ""
    : `<g fill="none" stroke="${c.clothShade}" stroke-width="4.5"><circle cx="91" cy="102" r="19"/><circle cx="149" cy="102" r="19"/><path d="M110 99Q120 93 130 99"/></g>`;
  const extra =
    face === "celebrate"
      ? `<g stroke-width="5" stroke-linecap="round" fill="none"><path d="M30 96v14M23 103h14" stroke="#ffcf5c"/><path d="M206 84l10 10M216 84l-10 10" stroke="#6fc3ff"/><path d="M22 178h12" stroke="#7fe0c4"/><circle cx="222" cy="128" r="2" stroke="#ffcf5c"/></g>`
      : "";
  // SVG paints in text order, so the ears come before the fur that covers their bases, and the
  // collar before the head. The view box starts at (-12, -18) because the shapes are centred on x
  // = 120 and the tips of Max's ears rise above y = 0.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-12 -18 264 276" width="264" height="276"><defs><clipPath id="h-${id}"><path d="${head}"/></clipPath></defs><g class="m-all">${tail}${feet}${body}${sign}${raised.includes(p.left) ? "" : arm(p.left, "left", c)}${raised.includes(p.right) ? "" : arm(p.right, "right", c)}${collar}<g class="m-head" transform="translate(0 ${-p.lift / 3}) rotate(${p.tilt} 120 160)">${ear(who, c, "left", p.ears)}${ear(who, c, "right", p.ears)}<g clip-path="url(#h-${id})"><path d="M20 40H220V170H20Z" fill="${c.fur}"/><path d="M120 40H220V170H120Z" fill="${c.shade}" opacity=".55"/><path d="M20 118C52 104 90 106 106 124C111 130 115 132 120 132S129 130 134 124C150 106 188 104 220 118V172H20Z" fill="${c.cream}"/><path d="M120 132C125 132 129 130 134 124C150 106 188 104 220 118V172H120Z" fill="${c.creamShade}" opacity=".7"/></g>${tuft}<ellipse cx="70" cy="128" rx="10" ry="6" fill="${c.cheek}" opacity=".55"/><ellipse cx="170" cy="128" rx="10" ry="6" fill="${c.cheek}" opacity=".55"/>${eyes(face, c)}${lashes}${glasses}<path d="M109 126C109 121 114 119 120 119S131 121 131 126C131 132 125 137 120 137S109 132 109 126Z" fill="${c.ink}"/>${mouth(face, c)}</g>${raised.includes(p.left) ? arm(p.left, "left", c) : ""}${raised.includes(p.right) ? arm(p.right, "right", c) : ""}${extra}</g></svg>`;
}
