// The files of this area that the first screen needs, one import per line.
import "./personalization/personalization-preview.ts";
import "./family/play-limit.ts";
import "./family/wipe-guard.ts";
import "./homework/bonus-chest.ts";
import "./homework/pending.ts";
import "./online-toast.ts";
import "./sync/arrival.ts";
import "./sync/sync-status.ts";
