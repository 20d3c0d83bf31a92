// Limits the hosts that the browser can reach. The player decides when the Internet is used, but browsers also contact their
// makers without asking. So the browser resolves only the program's own addresses and local ones by itself. For all others it
// connects to this gate, which forwards the connection only if the page has requested the address.
import { connect, createServer, type Socket } from "node:net";
import { ONLINE_SERVER_URL, SITE_URL } from "../app/core/sharing/addresses.ts";
import { DIRECTORY_NAMES } from "../app/online/profile/school-directories.ts";

/**
 * The first address of a new window, which never gets an answer. The title bar shows it until the page opens, so it contains no
 * path. Names that end in ".localhost" are never looked up by a school's proxy.
 */
export const WAITING_ADDRESS = "http://tallyfox.localhost/";

export interface WindowGate {
  /** The command line flag that makes the browser use the gate. */
  flag: string;
  /** Called before the page sends a request to this address. */
  pageAsks(url: string): void;
  /** Whether speech recognition may be used: some browsers send the sound to their makers. */
  pageHears(isAllowed: boolean): void;
}

const OWN = [ONLINE_SERVER_URL, SITE_URL].map((url) => new URL(url).hostname);
const NETWORK = ["localhost", "*.local", "*.lan", "127.*", "10.*", "192.168.*", "169.254.*"];
const NETWORK_172 = Array.from({ length: 16 }, (_, i) => `172.${16 + i}.*`);
const WAITING = nameIn(false, new URL(WAITING_ADDRESS));
const SPEECH = ["https://www.google.com", "https://speech.platform.bing.com"];

const MAX_HELLO_BYTES = 16 * 1024;
const HELLO_MS = 10_000;
const TLS = 0x16;

/** The host name as it appears in the first bytes of a connection. */
function nameIn(isTls: boolean, { host, hostname }: URL): Buffer {
  if (!isTls) return Buffer.from(`\r\nHost: ${host}\r\n`);
  const length = Buffer.alloc(2);
  length.writeUInt16BE(hostname.length);
  return Buffer.concat([length, Buffer.from(hostname)]);
}

const isWhole = (hello: Buffer): boolean =>
  hello[0] === TLS ? hello.length >= 5 && hello.length >= 5 + hello.readUInt16BE(3) : hello.includes("\r\n\r\n");

export async function openWindowGate(): Promise<WindowGate> {
  /** The requested addresses by origin. */
  const asked = new Map<string, URL>();
  const heard = SPEECH.map((origin) => new URL(origin));
  let isHearing = false;

  function findTarget(hello: Buffer): URL | undefined {
    const isTls = hello[0] === TLS;
    return [...asked.values(), ...(isHearing ? heard : [])].find(
      (url) => (url.protocol === "https:") === isTls && hello.includes(nameIn(isTls, url)),
    );
  }

  function lead(socket: Socket): void {
    let hello: Buffer = Buffer.alloc(0);
    const limit = setTimeout(() => socket.destroy(), HELLO_MS);
    socket.on("error", () => {}).on("close", () => clearTimeout(limit));
    socket.on("data", function read(piece: Buffer) {
      hello = Buffer.concat([hello, piece]);
      if (hello.includes(WAITING)) return clearTimeout(limit);
      const url = findTarget(hello);
      if (!url) {
        if (isWhole(hello) || hello.length > MAX_HELLO_BYTES) socket.destroy();
        return;
      }
      clearTimeout(limit);
      socket.off("data", read).pause();
      const port = Number(url.port) || (url.protocol === "https:" ? 443 : 80);
      const server = connect(port, url.hostname.replace(/^\[|\]$/g, ""), () => {
        server.write(hello);
        socket.pipe(server).pipe(socket);
      });
      server.on("error", () => socket.destroy()).on("close", () => socket.destroy());
      socket.on("close", () => server.destroy());
    });
  }

  const gate = createServer(lead);
  await new Promise<void>((resolve) => gate.listen(0, "127.0.0.1", resolve));
  gate.unref();
  const { port } = gate.address() as { port: number };
  const known = [...OWN, ...DIRECTORY_NAMES, ...NETWORK, ...NETWORK_172].map((host) => `EXCLUDE ${host}`);
  return {
    flag: `--host-rules=${[`MAP * 127.0.0.1:${port}`, ...known].join()}`,
    pageAsks(address) {
      const url = new URL(address);
      asked.set(url.origin, url);
    },
    pageHears(isAllowed) {
      isHearing = isAllowed;
    },
  };
}
