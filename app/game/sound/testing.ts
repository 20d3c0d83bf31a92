/** Creates a sound file for tests: eight bits, mono, 8000 values per second. 0 hertz is silence. */
export function makeSound(hertz: number, seconds: number): Uint8Array<ArrayBuffer> {
  // One byte per value, so this must come out whole: 0.5 seconds give 4000.
  const length = seconds * 8000;
  const bytes = new Uint8Array(44 + length);
  const head = new DataView(bytes.buffer);
  // The keys of these three tables are byte offsets in the 44-byte header.
  const words = { 0: "RIFF", 8: "WAVEfmt ", 36: "data" };
  const longs = { 4: 36 + length, 16: 16, 24: 8000, 28: 8000, 40: length };
  const shorts = { 20: 1, 22: 1, 32: 1, 34: 8 };
  for (const [at, word] of Object.entries(words)) bytes.set(new TextEncoder().encode(word), Number(at));
  // WAV numbers are little-endian, hence the true.
  for (const [at, value] of Object.entries(longs)) head.setUint32(Number(at), value, true);
  for (const [at, value] of Object.entries(shorts)) head.setUint16(Number(at), value, true);
  // Unsigned samples rest at 128, so the tone stays between 108 and 148.
  for (let i = 0; i < length; i++) bytes[44 + i] = 128 + Math.round(20 * Math.sin((i * hertz * 2 * Math.PI) / 8000));
  return bytes;
}
