// Starts the room server as a program of its own, which also serves the page.
import type { AddressInfo } from "node:net";
import { closeRoomServer, endOnSignals } from "./ending.ts";
import { warnWithoutAdminToken } from "./operator/admin-token.ts";
import { createRoomServer, type RoomServer } from "./room-server.ts";

/**
 * Gives back a running server or ends the process with code 1, so the code after the call can rely
 * on having a server.
 */
async function start(): Promise<RoomServer> {
  const wanted = process.env.PORT || "31845";
  const port = Number(wanted);
  try {
    // The digits are tested on the text because `Number` alone would also accept "1e3" as 1000.
    // The error is thrown inside the `try` so that it is printed like any other failed start.
    if (!/^\d+$/.test(wanted) || port > 65_535)
      throw new Error(`PORT=${wanted} n'est pas un port : donnez un nombre de 1 à 65535.`);
    // Without `await`, a rejected start would leave the function without passing through the
    // `catch` below.
    return await createRoomServer({ port, hostname: process.env.HOST || undefined }).start();
  } catch (error) {
    const { code, message } = error as NodeJS.ErrnoException;
    const busy = `Le port ${port} est déjà utilisé : arrêtez l'autre programme ou choisissez un autre port avec PORT.`;
    console.error(`[Tallyfox] ${code === "EADDRINUSE" ? busy : message}`);
    process.exit(1);
  }
}

warnWithoutAdminToken();
const server = await start();
console.log(`[Tallyfox] Serveur prêt : http://localhost:${(server.address() as AddressInfo).port}`);

// `finally` ends the process even when closing fails.
endOnSignals(() => closeRoomServer(server).finally(() => process.exit(0)));
// With this listener Node.js no longer ends the process on an uncaught exception: the error is
// printed and recorded, and the server runs on.
process.on("uncaughtException", (error) => {
  console.error("[Tallyfox] uncaught:", error);
  server.recordServerError("uncaughtException", error);
});
process.on("unhandledRejection", (error) => {
  console.error("[Tallyfox] unhandled:", error);
  server.recordServerError("unhandledRejection", error);
});
