const OPEN_HOST = /^(localhost|127\.0\.0\.1|0\.0\.0\.0|(?!169\.254\.)\d{1,3}(\.\d{1,3}){3}|.*\.(local|lan))$/;

/** The normal form of a room server's address, used for keys and requests. An address without a scheme gets one. */
export function normalizeHostUrl(address: unknown): string {
  const url = String(address ?? "")
    .trim()
    .replace(/(^|[^/])\/+$/, "$1");
  if (!url || /^https?:\/\//i.test(url)) return url;
  const host = url.split(":")[0]!.toLowerCase();
  return `${OPEN_HOST.test(host) ? "http" : "https"}://${url}`;
}
