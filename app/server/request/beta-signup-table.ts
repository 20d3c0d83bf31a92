import { createStoredTable, section } from "../state/stored-table.ts";

export interface BetaSignup {
  email: string;
  name: string;
  role: string;
  date: string;
  ipHash: string;
  consent: true;
  consentDate: string;
}

/** By e-mail address. */
export const betaSignups = section("betaSignups", () => createStoredTable<BetaSignup>({ keyOf: ({ email }) => email }));
