// Loads pages of the public list of schools, by search or by rank.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import type { RoomRequestError } from "../../../online/client/request-error.ts";
import { RoomClient } from "../../../online/client/room-client.ts";
import type { DirectoryPage } from "../../../rules/academy/school/guild-directory.ts";
import { AcademyGuildRules } from "../../../rules/academy/school/guild-rules.ts";
import { refreshAcademy } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { type DirectoryKind, schoolState } from "../school-state.ts";
import { dropReading } from "./operations.ts";
import { mayAsk, reasonOf, requestOwner, withPatience } from "./school-access.ts";

const { MAX_QUERY, MAX_PAGE_SIZE } = AcademyGuildRules;

/** Returns whether the page was loaded. After a failure the previous page stays. */
export async function academyLoadGuildDirectory(
  session: AcademySession,
  kind: DirectoryKind = "search",
  query = "",
  page = 0,
): Promise<boolean> {
  const state = schoolState(session);
  const { directory, features } = state;
  if (!mayAsk(session) || directory.isBusy || features.guildManagementBeta !== true) return false;
  // A quiet read in the background gives way and is dropped below. Any other running school
  // request makes this one return false without a message.
  if (state.isBusy && !state.quietRead) return false;
  dropReading(session);
  // Clears the old error before the request, because the return value is read from this field. The
  // kind changes at once, even if the request fails later.
  Object.assign(directory, { kind, query: query.trim().slice(0, MAX_QUERY), isBusy: true, error: "" });
  refreshAcademy(session);
  const { playerId, accountToken } = requestOwner(session);
  try {
    // Sends the trimmed and shortened query, the same text that the directory state now holds.
    const asked = { kind, query: directory.query, page };
    const found = await RoomClient.fetchAcademyGuildDirectory(
      ONLINE_SERVER_URL,
      playerId,
      accountToken,
      asked,
      withPatience(),
    );
    // The right to ask may have ended during the wait. The reply is then discarded, and the
    // finally block still runs.
    if (!mayAsk(session)) return false;
    if (isPage(found)) directory[kind] = found;
    else directory.error = runtimeUi("L’annuaire reçu est invalide. Actualisez les guildes.");
    return !directory.error;
  } catch (error) {
    const interrupted = runtimeUi("Impossible de charger les guildes. Réessayez.");
    if (mayAsk(session)) directory.error = reasonOf(error as RoomRequestError, interrupted);
    return false;
  } finally {
    // Runs after every return above. If the flag stayed set, the check at the start would refuse
    // all later requests.
    directory.isBusy = false;
  }
}

/**
 * An empty list with a total of 0 is a valid page. A page number of 1.5, or a total sent as text,
 * makes the reply invalid.
 */
const isPage = ({ entries, total, page, pages }: DirectoryPage): boolean =>
  Array.isArray(entries) && entries.length <= MAX_PAGE_SIZE && [total, page, pages].every(Number.isSafeInteger);
