// The opponents of co-operative fights. They are invented scholars.
import { disc, lit, pen, plain } from "./flat.ts";
import { FRINGE, flower, glasses, portrait } from "./people.ts";

/**
 * This outline falls to y = 158, while SHORT ends at y = 104. Both are symmetrical about x = 100,
 * so a changed coordinate needs its mirror changed too: 56 on the left goes with 144 on the right.
 */
const LONG = "M56 88Q48 30 100 32T144 88Q152 140 136 158H64Q48 140 56 88Z";
const SHORT = "M58 92Q54 34 100 34T142 92L134 104H66Z";

/**
 * The spread object holds the base look, and more adds ornaments as SVG text joined with +. Later
 * text is painted over earlier text, which is why orbelle's disc stands last, on top of its two
 * outlines.
 */
export const BOSSES: Readonly<Record<string, string>> = {
  tessaly: portrait({
    ...{ skin: "#e9b48c", hair: "#7a3b2a", back: LONG, fringe: FRINGE, cloth: "#2f8f6b" },
    more:
      flower(62, 58, "#ff6f91") + flower(78, 46, "#ffa3b8") + flower(150, 164, "#ff6f91") + flower(132, 176, "#fff1e0"),
  }),
  morvique: portrait({
    ...{ skin: "#f3cfae", hair: "#2b2350", back: LONG, fringe: FRINGE, cloth: "#5a4bb0" },
    more: glasses + lit("M140 150L154 164L140 182L126 164Z", "#7fd8ff") + pen("M62 56H138", 5, "#ffcf5c"),
  }),
  caldrin: portrait({
    ...{ skin: "#a9714b", hair: "#e6e2dc", back: SHORT, fringe: FRINGE, cloth: "#8c3b3b" },
    more:
      plain("M66 106Q70 146 100 148T134 106Q122 122 100 119T66 106Z", "#e6e2dc") +
      lit(disc(146, 166, 15), "#e8483f") +
      pen("M146 152Q148 143 155 141", 4, "#5d3a20"),
  }),
  orbelle: portrait({
    ...{
      skin: "#7d4e36",
      hair: "#141626",
      back: "M44 96Q32 22 100 20T156 96Q150 126 128 128H72Q50 126 44 96Z",
      fringe: FRINGE,
      cloth: "#d98a1f",
    },
    more:
      pen("M112 166Q140 136 168 166Q140 196 112 166Z", 4, "#fff1c9") +
      pen("M126 140Q166 152 154 192Q114 180 126 140Z", 4, "#fff1c9") +
      plain(disc(140, 166, 6), "#ff6b4a"),
  }),
};
