/*
 * Registers the interface texts of the server, client and classroom parts, each table under its
 * own key, as a side effect of being imported.
 */
import { addUiRows } from "../core/language/runtime-texts.ts";
import { classroomUiRows } from "./classroom/classroom-ui-rows.ts";
import { reportUiRows } from "./classroom/report-ui-rows.ts";
import { roomUiRows } from "./classroom/room-ui-rows.ts";
import { clientUiRows } from "./client/client-ui-rows.ts";
import { serverUiRows } from "./server-ui-rows.ts";

addUiRows("server", serverUiRows);
addUiRows("client", clientUiRows);
addUiRows("classroom", classroomUiRows);
addUiRows("classroom-room", roomUiRows);
addUiRows("classroom-report", reportUiRows);
