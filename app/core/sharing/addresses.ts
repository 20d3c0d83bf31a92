// The maker's addresses. A deployment replaces them here.
export const ONLINE_SERVER_URL = "https://play.tallyfox.example";
export const SITE_URL = "https://tallyfox.example";
export const SUPPORT_EMAIL = "support@tallyfox.example";
