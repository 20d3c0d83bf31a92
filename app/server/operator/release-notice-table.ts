/*
 * Declares the stored release notice, which starts out inactive with empty texts.
 */
import { section } from "../state/stored-table.ts";

export const releaseNotice = section("releaseNotice", () => ({
  active: false,
  minVersion: "",
  title: "",
  message: "",
  ctaUrl: "",
  ctaLabel: "",
  updatedAt: "",
}));

export type ReleaseNotice = ReturnType<typeof releaseNotice.create>;
