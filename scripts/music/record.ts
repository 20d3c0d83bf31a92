// Renders one piece into a file: tsx scripts/music/record.ts NAME FILE
import { writeFileSync } from "node:fs";
import { createMp3Encoder } from "wasm-media-encoders";
import { RATE } from "./instruments.ts";
import { perform } from "./perform.ts";
import { PIECES } from "./pieces/index.ts";

const [name, file] = process.argv.slice(2);
const piece = PIECES.find((other) => other.name === name);
if (!piece || !file) throw new Error(`No such piece: ${name}`);

const encoder = await createMp3Encoder();
encoder.configure({ sampleRate: RATE, channels: 2, vbrQuality: 7.5 });
// Copied, because the next call overwrites the buffer.
const sound = encoder.encode([...perform(piece)]).slice();
writeFileSync(file, Buffer.concat([sound, encoder.finalize()]));
