// The maker's addresses. Replace them here for another deployment.
export const ONLINE_SERVER_URL = "https://play.tallyfox.example";
export const SITE_URL = "https://tallyfox.example";
export const SUPPORT_EMAIL = "support@tallyfox.example";

/** All host names of the public site. */
export const SITE_HOSTS = ["", "www.", "test."].map((name) => name + new URL(SITE_URL).host);
