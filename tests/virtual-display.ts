// A virtual X display and its keyboard.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { connect } from "node:net";
import type { Readable } from "node:stream";

export const RETURN = 36;
export const ESCAPE = 9;

export interface VirtualDisplay {
  /** The value for the environment variable DISPLAY. */
  name: string;
  press(key: number): Promise<void>;
  close(): void;
}

export async function openDisplay(): Promise<VirtualDisplay> {
  const server = spawn("Xvfb", ["-displayfd", "3", "-screen", "0", "1280x800x24", "-nolisten", "tcp", "-ac", "-r"], {
    stdio: ["ignore", "ignore", "ignore", "pipe"],
  });
  const [number] = await once(server.stdio[3] as Readable, "data");
  const name = `:${String(number).trim()}`;
  return { name, press: (key) => press(name, key), close: () => void server.kill() };
}

/** Uses the X protocol directly: connects, looks up the XTEST extension, and lets it press and release the key. */
async function press(display: string, key: number): Promise<void> {
  const socket = connect(`/tmp/.X11-unix/X${display.slice(1)}`);
  const read = async (size: number): Promise<Buffer> => {
    for (;;) {
      const piece = socket.read(size);
      if (piece) return piece;
      await once(socket, "readable");
    }
  };
  socket.write(Buffer.from([0x6c, 0, 11, 0, 0, 0, 0, 0, 0, 0, 0, 0]));
  await read((await read(8)).readUInt16LE(6) * 4);
  socket.write(Buffer.from([98, 0, 4, 0, 5, 0, 0, 0, ...Buffer.from("XTEST\0\0\0")]));
  const extension = (await read(32))[9]!;
  for (const type of [2, 3]) {
    const event = Buffer.alloc(36);
    event.set([extension, 2, 9, 0, type, key]);
    socket.write(event);
    // The display loses a release that follows too fast.
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  // The reply to this request shows that both key events have arrived.
  socket.write(Buffer.from([43, 0, 1, 0]));
  await read(32);
  socket.destroy();
}
