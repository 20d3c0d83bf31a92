// The functions that the desktop window calls in the page: the only ones that stand on the global object.
import { canUsePublicInternet } from "../core/network-policy.ts";
import { loadData } from "../core/storage.ts";
import { afficherBannerMiseAJour } from "./updates.ts";

Object.assign(globalThis, { loadData, canUsePublicInternet, afficherBannerMiseAJour });
