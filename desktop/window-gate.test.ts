/*
 * Drives a real gate over local sockets and checks which connections it forwards, holds open or
 * drops. Each test opens its own gate, reads its port from the browser flag and plays the browser,
 * while a small local server plays the school. A dropped connection counts as "nobody", and
 * addresses become reachable only after pageAsks.
 */
import { once } from "node:events";
import { createServer, get } from "node:http";
import { createServer as createListener } from "node:net";
import { connect } from "node:tls";
import { expect, onTestFinished, test } from "vitest";
import { openWindowGate, WAITING_ADDRESS } from "./window-gate.ts";

async function open() {
  const gate = await openWindowGate();
  // The gate listens on a port chosen by the system, and the flag is the only place that reveals
  // it.
  const port = Number(/^--host-rules=MAP \* 127\.0\.0\.1:(\d+),EXCLUDE /.exec(gate.flag)![1]);
  /** Sends a request like a browser that uses the gate as the address of every host. */
  const ask = (host: string) =>
    new Promise((resolve) => {
      const request = get({ host: "127.0.0.1", port, headers: { Host: host }, agent: false }, (response) => {
        response.resume().once("end", () => resolve(response.statusCode));
      });
      // The gate refuses by closing the socket, which the client sees as an error and not as a
      // status.
      request.once("error", () => resolve("nobody"));
    });
  return { ...gate, port, ask };
}

test("connects to addresses that the page has requested, and to no others", async () => {
  const { pageAsks, ask } = await open();
  const school = createServer((_, response) => void response.writeHead(204).end()).listen(0, "127.0.0.1");
  onTestFinished(() => void school.close());
  await once(school, "listening");
  const host = `localhost:${(school.address() as { port: number }).port}`;
  expect(await ask(host)).toBe("nobody");
  pageAsks(`http://${host}/api/rooms/ABCDEFGH`);
  expect(await ask(host)).toBe(204);
  // The second name ends with the requested host. It is refused because the gate compares the
  // whole Host line.
  expect([await ask("update.makers.example"), await ask(`x${host}`)]).toEqual(["nobody", "nobody"]);
});

test("lets a new window wait instead of showing an error page", async () => {
  const { ask } = await open();
  const waiting = ask(new URL(WAITING_ADDRESS).host);
  // The refused request ends the race. Had the waiting one been answered or dropped first, the
  // result would differ.
  const later = ask("update.makers.example").then(() => "still waiting");
  expect(await Promise.race([waiting, later])).toBe("still waiting");
});

test("recognises an encrypted connection by the host name in its first message", async () => {
  const { pageAsks, port } = await open();
  const greeted: string[] = [];
  const school = createListener((socket) => {
    socket
      .on("error", () => {})
      .once("data", (hello) => {
        greeted.push(hello.toString("latin1"));
        socket.destroy();
      });
  }).listen(0, "127.0.0.1");
  onTestFinished(() => void school.close());
  await once(school, "listening");
  pageAsks(`https://localhost:${(school.address() as { port: number }).port}/`);
  // The second name begins with the requested one, so only the length bytes before the name tell
  // them apart.
  for (const servername of ["accounts.makers.example", "localhost.makers.example", "localhost"]) {
    const browser = connect({ host: "127.0.0.1", port, servername, rejectUnauthorized: false }).on("error", () => {});
    await new Promise((resolve) => browser.once("close", resolve));
  }
  expect(greeted).toEqual([expect.stringMatching(/localhost(?!\.makers)/)]);
});
