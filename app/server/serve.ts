// The room server as a program of its own, with the page as its site.
import { closeRoomServer, endOnSignals } from "./ending.ts";
import { warnWithoutAdminToken } from "./operator/admin-token.ts";
import { createRoomServer, type RoomServer } from "./room-server.ts";

const port = Number(process.env.PORT) || 31845;

async function start(): Promise<RoomServer> {
  try {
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
console.log(`[Tallyfox] Serveur prêt : http://localhost:${port}`);

endOnSignals(() => closeRoomServer(server).finally(() => process.exit(0)));
process.on("uncaughtException", (error) => {
  console.error("[Tallyfox] uncaught:", error);
  server.recordServerError("uncaughtException", error);
});
process.on("unhandledRejection", (error) => {
  console.error("[Tallyfox] unhandled:", error);
  server.recordServerError("unhandledRejection", error);
});
