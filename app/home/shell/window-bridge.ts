// The functions that the desktop window calls in the page. No other function is added to the global object.

import { loadData } from "../../core/record/storage.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { afficherBannerMiseAJour } from "../notices/updates.ts";

Object.assign(globalThis, { loadData, canUsePublicInternet, afficherBannerMiseAJour });
