// The start of the page: the first screen, and what runs in the seconds after it.

import { whenComplete } from "../../core/later.ts";
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import { page } from "../../core/page.ts";
import { playWithoutStorage } from "../../core/record/memory-storage.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { showMascot } from "../../core/screen/effects.ts";
import { shareWindow } from "../../core/screen/shared-height.ts";
import { bringCardTexts } from "../../game/cards/card-translations.ts";
import { computeDailyLoginReward } from "../../game/rewards/daily-login.ts";
import { afficherModalDailyReward } from "../../game/rewards/daily-login-modal.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { initMusicLibrary } from "../../game/sound/music-store.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { checkInAppReminders } from "../notices/home-reminders.ts";
import { planifierRappelStreakMobile } from "../notices/phone-reminders.ts";
import { isPlayerHomeShown, whenAtHome } from "../notices/quiet-moment.ts";
import { menuChoixRole } from "../pages/homes.ts";
import { followBackKey } from "../shell/back-key.ts";
import { watchNetworkPermission } from "../shell/network-gate.ts";
import { updateExperience } from "../shell/shell.ts";
import { menuChoixLangue } from "./language-choice.ts";
import { takeLinkedChallenge } from "./linked-challenge.ts";
import { followDays } from "./new-day.ts";
import { menuOnboarding } from "./onboarding.ts";
import { menuRgpdConsent } from "./privacy-consent.ts";

const REWARD_MS = 1200;
const NEWS_MS = 5000;
const MUSIC_LIBRARY_MS = 2000;
const PHONE_REMINDERS_MS = 3000;

export function bootApp(): void {
  playWithoutStorage();
  page.ensureCustomModeBadgeDefs?.();
  const data = viewData();
  const { settings, profile } = data;
  const root = document.documentElement;
  if (settings.lang) root.lang = settings.lang;
  if (settings.colorblindMode) root.dataset["colorblind"] = settings.colorblindMode;

  const music = settings.musicVolume ?? 0.3;
  SFX.setVolume(settings.volume ?? 0.7);
  BGM.setVolume(music);
  if (music > 0) BGM.menu();

  // A hosted classroom ends when the page is closed, and its key becomes invalid.
  if (profile.roomCode) saveProfile({ roomCode: "", adminKey: "" });
  applyPlayerTheme(data);
  shareWindow(document.getElementById("app")!);
  showMascot("idle");

  whenComplete(() => void bringCardTexts());
  if (showFirstScreen(data)) {
    afterNews(checkInAppReminders);
    whenComplete(() => page.startHomeworkPolling?.());
    whenComplete(() => page.reprendreSeanceClasse?.());
    offerDailyReward(data);
  }

  takeLinkedChallenge();
  followBackKey();
  followDays(() => offerDailyReward(viewData()));

  watchNetworkPermission();
  setTimeout(() => initMusicLibrary(), MUSIC_LIBRARY_MS);
  setTimeout(planifierRappelStreakMobile, PHONE_REMINDERS_MS);
}

/** Returns true if the first screen is the home screen. An interrupted first start continues where it was left. */
function showFirstScreen({ settings, profile, historique, stats }: SavedData): boolean {
  // Some records contain games but no completed first start, for example because their settings were damaged. These players
  // need not go through it again.
  const known = Boolean(profile.playerId) && (historique.length > 0 || stats.xp > 0);
  if (known && !(settings.langChosen && settings.onboardingCompleted))
    saveSettings({ langChosen: true, onboardingCompleted: true });

  if (!known && !settings.langChosen) menuChoixLangue();
  else if (!settings.rgpdConsent) menuRgpdConsent();
  else if (!known && !settings.onboardingCompleted) menuOnboarding();
  else {
    menuChoixRole();
    return true;
  }
  return false;
}

/**
 * Another device may have taken today's reward or continued the streak, so the account is asked first. Without a reply in time,
 * `act` runs anyway.
 */
function afterNews(act: () => void): void {
  const heard = page.hearOtherDevices?.();
  if (heard) void Promise.race([heard, new Promise((resolve) => setTimeout(resolve, NEWS_MS))]).then(act);
  else act();
}

/** The reward is only for the player who opened the page. Another player may have taken over since. */
function offerDailyReward({ profile }: SavedData): void {
  const isOwner = (data: SavedData) =>
    profile.playerId !== "" && data.settings.onboardingCompleted && isCurrentOwner(profile, data);

  const offer = () => {
    try {
      const data = loadData();
      const reward = isOwner(data) && computeDailyLoginReward(data);
      if (!reward || !isOwner(loadData())) return;
      updateExperience();
      whenComplete(() => page.syncAccountInBackground?.());
      afficherModalDailyReward(reward);
    } catch (error) {
      console.warn("[dailyReward] fail:", error);
    }
  };
  setTimeout(afterNews, REWARD_MS, () => whenAtHome(offer, isPlayerHomeShown));
}
