// The maker's addresses. A deployment replaces them here.
export const ONLINE_SERVER_URL = "https://play.tallyfox.example";
export const SITE_URL = "https://tallyfox.example";
export const SUPPORT_EMAIL = "support@tallyfox.example";

/** The site under each of its names. */
export const SITE_HOSTS = ["", "www.", "test."].map((name) => name + new URL(SITE_URL).host);
