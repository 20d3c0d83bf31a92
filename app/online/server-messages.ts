import { addUiRows } from "../core/language/runtime-texts.ts";
import { serverUiRows } from "./server-ui-rows.ts";

addUiRows("server", serverUiRows);
