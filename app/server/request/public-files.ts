// Serves the public site and the downloads. A HEAD request gets the same headers and is not counted as a download.
import { createHash } from "node:crypto";
import { createReadStream, readFileSync, type Stats, statSync } from "node:fs";
import { readFile } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { basename, delimiter, extname, join, resolve, sep } from "node:path";
import { pipeline } from "node:stream";
import { promisify } from "node:util";
import { gzip } from "node:zlib";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import type { Exchange, RouteFamily, ServerContext } from "../server-context.ts";
import { getClientIp } from "./client-address.ts";
import { loggable } from "./sanitize.ts";

const ANY_PAGE = { "Access-Control-Allow-Origin": "*" };
const UNKNOWN_TYPE = "application/octet-stream";

const MIME_TYPES: Record<string, string> = {
  ".html": "text/html",
  ".css": "text/css",
  ".js": "application/javascript",
  ".mjs": "application/javascript",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".jpeg": "image/jpeg",
  ".webp": "image/webp",
  ".gif": "image/gif",
  ".ico": "image/x-icon",
  ".xml": "application/xml",
  ".txt": "text/plain",
  ".woff": "font/woff",
  ".woff2": "font/woff2",
  ".ttf": "font/ttf",
  ".otf": "font/otf",
  ".pdf": "application/pdf",
  ".mp3": "audio/mpeg",
  ".ogg": "audio/ogg",
  ".wav": "audio/wav",
  ".m4a": "audio/mp4",
  ".webmanifest": "application/manifest+json",
};

const DOWNLOAD_TYPES: Record<string, string> = {
  ".apk": "application/vnd.android.package-archive",
  ".deb": "application/vnd.debian.binary-package",
  ".zip": "application/zip",
};
/**
 * Extensions that have a counter of their own. Other downloads are logged as `download_other`.
 */
const COUNTED_DOWNLOADS = new Set([".exe", ".dmg", ".apk", ".appimage", ".deb"]);

/**
 * The separator matters: `/srv/site-old` starts with `/srv/site` but is not inside it. A root
 * folder already ends with a separator and must not get a second one.
 */
function isSafePath(filePath: string, baseDir: string): boolean {
  const base = resolve(baseDir);
  const path = resolve(filePath);
  return path === base || path.startsWith(base.endsWith(sep) ? base : base + sep);
}

/**
 * A missing file gives undefined instead of an exception, so callers can go on with `?.`.
 */
const statOf = (path: string): Stats | undefined => {
  try {
    return statSync(path);
  } catch {
    return;
  }
};
const isFolder = (path: string) => statOf(path)?.isDirectory() ?? false;

/** The site of the installation comes first, then the page that the build has put beside the server. */
const siteFolders = ({ programDir }: ServerContext) => [
  join(programDir, "site"),
  join(programDir, "..", "site"),
  join(programDir, "page"),
];
/**
 * Gives the first folder that exists, whereas `sendSite` looks for a file in all of them.
 */
export const findSite = (server: ServerContext) => siteFolders(server).find(isFolder);

/** Absolute folders can only be configured by the operator. A teacher's computer has none. */
const downloadFolders = ({ programDir }: ServerContext) => [
  join(programDir, "downloads"),
  join(programDir, "..", "downloads"),
  join(programDir, "site", "downloads"),
  join(programDir, "..", "site", "downloads"),
  ...(process.env.TALLYFOX_DOWNLOADS ?? "").split(delimiter).filter(Boolean),
];

/**
 * Both ends of the range are inclusive, as in the HTTP header, so 0 to 99 sends 100 bytes.
 */
function stream(response: ServerResponse, path: string, range?: { start: number; end: number }): void {
  // If the file is deleted meanwhile, the response ends.
  pipeline(createReadStream(path, range), response, () => {});
}

// The version manifest

const PLATFORMS: [RegExp, string][] = [
  [/Android/i, "androidVersion"],
  [/Windows/i, "windowsVersion"],
  [/Macintosh|Mac OS X/i, "macVersion"],
  [/Linux/i, "linuxVersion"],
];

function versionFor(manifest: Record<string, unknown>, userAgent: string): unknown {
  // iOS devices update through the store. Without a known version, a very high one keeps any other from looking newer.
  if (/iPhone|iPad|iPod/i.test(userAgent)) return manifest.iosVersion || "99.99.99";
  // The first match wins. Android must come before Linux, because Android browsers usually name
  // both. For a similar reason, iPhones are handled above: their browsers mention Mac OS X.
  const field = PLATFORMS.find(([platform]) => platform.test(userAgent))?.[1] ?? "";
  const version = manifest[field];
  // A version for the platform must have three numeric parts: `1.4.12` is used, `1.4` is not. In
  // that case, or for an unknown platform, the general version applies.
  return typeof version === "string" && /^\d{1,3}\.\d{1,3}\.\d{1,4}$/.test(version) ? version : manifest.version;
}

function readManifest(server: ServerContext): Record<string, unknown> | undefined {
  // The first `version.json` in the order of the folders is used. If it cannot be parsed, the
  // later ones are not tried.
  const file = downloadFolders(server)
    .map((folder) => join(folder, "version.json"))
    .find((path) => statOf(path)?.isFile());
  try {
    const manifest: unknown = file && JSON.parse(readFileSync(file, "utf8"));
    return typeof manifest === "object" && manifest !== null ? (manifest as Record<string, unknown>) : undefined;
  } catch {
    return;
  }
}

function sendManifest({ server, request, response }: Exchange): boolean {
  const manifest = readManifest(server);
  if (!manifest) return false;
  // `version` is replaced by the one for the visitor's platform, and the other fields stay. As the
  // reply depends on the browser, it carries `Vary: User-Agent` and must not be stored.
  const text = JSON.stringify({ ...manifest, version: versionFor(manifest, request.headers["user-agent"] ?? "") });
  response.writeHead(200, {
    "Content-Type": "application/json; charset=utf-8",
    "Content-Length": Buffer.byteLength(text),
    "Cache-Control": "no-store, no-cache, must-revalidate",
    Vary: "User-Agent",
    ...ANY_PAGE,
  });
  response.end(request.method === "HEAD" ? undefined : text);
  return true;
}

// Downloads

function sendDownload(exchange: Exchange, path: string): true {
  const { server, request, response } = exchange;
  const counts = request.method === "GET";
  const folders = downloadFolders(server).filter(isFolder);
  // The path is resolved against each folder in turn. A candidate that leaves its folder, as
  // `../x` does, is skipped like a missing file, and the search continues.
  const file = folders
    .map((folder) => ({ folder, path: resolve(folder, path) }))
    .find((candidate) => isSafePath(candidate.path, candidate.folder) && statOf(candidate.path)?.isFile())?.path;
  // The path comes from the request, so it passes through `loggable` before it is written to a
  // log.
  const asked = loggable(path);
  if (!file) {
    const searched = folders.join(", ") || "AUCUN DOSSIER EXISTANT";
    if (counts) console.warn(`[Downloads] Fichier introuvable: ${asked} — cherché dans: ${searched}`);
    return exchange.refuse(404, "Fichier introuvable");
  }
  const extension = extname(file).toLowerCase();
  if (counts) {
    const counted = COUNTED_DOWNLOADS.has(extension);
    // `setup.exe` gives `download_exe`. A `.zip` file gives `download_other`, which goes to the
    // connection log but not to the analytics.
    const type = `download_${counted ? extension.slice(1) : "other"}`;
    if (counted) trackAnalytics(server, type, getClientIp(request));
    logConnection(exchange, type, { extra: asked });
  }
  // In the suggested file name, quotes, backslashes and characters outside printable ASCII become
  // `_`, because they would break the quoted header value: `Café.zip` is offered as `Caf_.zip`.
  response.writeHead(200, {
    "Content-Type": DOWNLOAD_TYPES[extension] ?? UNKNOWN_TYPE,
    "Content-Length": statSync(file).size,
    "Content-Disposition": `attachment; filename="${basename(file).replace(/[^ -~]|["\\]/g, "_")}"`,
    ...ANY_PAGE,
  });
  if (counts) stream(response, file);
  else response.end();
  return true;
}

// The site

const LANGUAGES = ["en", "es", "zh"];
const OWN_PAGES = [new URL(SITE_URL).host, "localhost", "127.0.0.1"];

/** Visitors from other sites are redirected to their language. Within the site, the visitor's choice is kept. */
function languageOf(request: IncomingMessage, site: string): string | undefined {
  if (OWN_PAGES.some((host) => request.headers.referer?.includes(host))) return;
  // The first language in the header decides: `es-MX,en` leads to `es`, but `fr,en` to no
  // redirect, although English is accepted.
  const accepted = String(request.headers["accept-language"] ?? "").toLowerCase();
  const language = LANGUAGES.find((code) => accepted.startsWith(code));
  // Without this check, a site that lacks the translation would redirect its visitors to a missing
  // page.
  return language && statOf(join(site, language, "index.html"))?.isFile() ? language : undefined;
}

const compress = promisify(gzip);
/** Compressed files by path, because a class of thirty opens the same page at the same time. */
const compressed = new Map<string, { tag: string; content: Promise<Buffer> }>();

/**
 * The promise is stored, not the finished buffer, so requests that arrive during the compression
 * wait for the same work. When the file changes, its tag differs and the entry is replaced.
 */
function compressedFile(path: string, tag: string): Promise<Buffer> {
  const known = compressed.get(path);
  if (known?.tag === tag) return known.content;
  const content = readFile(path).then((bytes) => compress(bytes));
  compressed.set(path, { tag, content });
  // A failed attempt must not stay in the map, or later requests would get the same error again.
  // The caller still sees the failure through `content`.
  content.catch(() => compressed.delete(path));
  return content;
}

/** The requested byte range. Audio and video players ask for parts of a file. */
function rangeOf(request: IncomingMessage, size: number): { start: number; end: number } | undefined {
  // For a file of 1000 bytes, `bytes=200-` gives 200 to 999, `bytes=-100` gives the last hundred,
  // 900 to 999, and `bytes=0-5000` is shortened to 0 to 999. A header with several ranges does not
  // match and is ignored.
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? "") ?? [];
  if (!from && !to) return;
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  // An impossible range such as `bytes=9-1`, or one that starts beyond the end, counts as no
  // range, so the whole file is sent with status 200.
  return start <= end ? { start, end } : undefined;
}

/**
 * Hashes by path, kept as long as the tag of the file stays the same.
 */
const versions = new Map<string, { tag: string; version: string }>();

/** The version that the build appends to the address of a script or style sheet. */
async function versionOf(path: string, tag: string): Promise<string> {
  const known = versions.get(path);
  if (known?.tag === tag) return known.version;
  const content = await readFile(path);
  // The shortening to 10 hexadecimal digits must agree with the build. Otherwise, no address would
  // match and the long caching would never apply.
  const version = createHash("sha256").update(content).digest("hex").slice(0, 10);
  versions.set(path, { tag, version });
  return version;
}

/** The `Cache-Control` header for a file of the site. */
async function keeping(request: IncomingMessage, type: string, path: string, tag: string): Promise<string> {
  // Yields a value just for scripts and style sheets whose address ends in `?v=` and a version.
  // Other files are therefore not read and hashed.
  const asked = /javascript|css/.test(type) && /\?v=(\w+)$/.exec(request.url ?? "")?.[1];
  // A page of another version may request this address. It must not cache the current file under the old version.
  if (asked && asked === (await versionOf(path, tag))) return "max-age=31536000, immutable";
  // Images and fonts rarely change, so the cached one is shown at once and checked for the next time.
  if (/^(image|font|audio)/.test(type)) return "max-age=0, stale-while-revalidate=604800";
  // The browser checks for a new version each time.
  return "no-cache";
}

async function sendSiteFile({ request, response }: Exchange, path: string, { size, mtimeMs }: Stats): Promise<void> {
  const type = MIME_TYPES[extname(path).toLowerCase()] ?? UNKNOWN_TYPE;
  // Built from size and modification time, so the content need not be read. A size of 1000 becomes
  // `rs` in base 36. The time is rounded because it can have fractions. The same tag tells the two
  // caches above whether their entries are current.
  const tag = `"${size.toString(36)}-${Math.round(mtimeMs).toString(36)}"`;
  const headers: Record<string, string | number> = {
    "Content-Type": type.startsWith("text") ? `${type}; charset=utf-8` : type,
    "Cache-Control": await keeping(request, type, path, tag),
    ETag: tag,
    Vary: "Accept-Encoding",
    ...ANY_PAGE,
  };
  // The browser already has this content. The headers are sent again, so that its caching rules
  // are renewed.
  if (request.headers["if-none-match"] === tag) {
    response.writeHead(304, headers).end();
    return;
  }
  const isText = /^text|javascript|json|xml/.test(type);
  // Comes before the range handling, so a compressed reply is always the whole file. Text up to
  // 1024 bytes is sent uncompressed.
  if (isText && size > 1024 && /\bgzip\b/.test(String(request.headers["accept-encoding"]))) {
    // Compressed even for a HEAD request, because `Content-Length` must state the compressed size.
    const content = await compressedFile(path, tag);
    response.writeHead(200, { ...headers, "Content-Encoding": "gzip", "Content-Length": content.length });
    response.end(request.method === "HEAD" ? undefined : content);
    return;
  }
  const range = rangeOf(request, size);
  // For bytes 200 to 499 of 1000, the length is 499 - 200 + 1 = 300 and the header says `bytes
  // 200-499/1000`.
  response.writeHead(range ? 206 : 200, {
    ...headers,
    "Accept-Ranges": "bytes",
    "Content-Length": range ? range.end - range.start + 1 : size,
    ...(range && { "Content-Range": `bytes ${range.start}-${range.end}/${size}` }),
  });
  if (request.method === "HEAD") response.end();
  else stream(response, path, range);
}

async function sendSite(exchange: Exchange): Promise<boolean> {
  const { server, request, response, path: pathname } = exchange;
  const sites = siteFolders(server).filter(isFolder);
  if (!sites.length) {
    console.warn(`[Site] Dossier site/ non trouvé. Cherché dans: ${siteFolders(server).join(", ")}`);
    return false;
  }
  const isHome = pathname === "/" || pathname === "/index.html";
  // Translations are looked up in the first existing folder, not in the later ones.
  const language = isHome && languageOf(request, sites[0]!);
  if (language) {
    // The redirect also depends on the page the visitor comes from. A stored one would override
    // the language chosen within the site.
    const headers = { "Content-Length": 0, Vary: "Accept-Language", "Cache-Control": "no-cache, no-store" };
    response.writeHead(302, { Location: `/${language}/`, ...headers }).end();
    return true;
  }
  // The leading slashes must go, because `resolve` treats `/main.js` as an absolute path and would
  // drop the site folder.
  const name = decodeURIComponent(pathname.replace(/^\/+/, ""));
  for (const site of sites) {
    let path = resolve(site, name);
    if (!isSafePath(path, site)) return exchange.refuse(403, "Forbidden");
    // A folder stands for its `index.html`, so `/en/` opens `en/index.html`.
    if (isFolder(path)) path = join(path, "index.html");
    const stats = statOf(path);
    // A file missing here may be in the next folder. If both have it, the earlier folder wins.
    if (!stats?.isFile()) continue;
    // Counted before sending, so a visit answered with 304 is included. Scripts and images are not
    // counted.
    if (request.method === "GET" && (isHome || extname(path).toLowerCase() === ".html"))
      trackAnalytics(server, "site_visit", getClientIp(request));
    await sendSiteFile(exchange, path, stats);
    return true;
  }
  return false;
}

/** Sends the page for addresses that only its scripts know. False when there is no site. */
export function sendSitePage(server: ServerContext, response: ServerResponse): boolean {
  // Looks for the page itself, so a site folder without `index.html` is passed over.
  const page = siteFolders(server)
    .map((folder) => join(folder, "index.html"))
    .find((path) => statOf(path)?.isFile());
  if (!page) return false;
  response.writeHead(200, { "Content-Type": "text/html; charset=utf-8", ...ANY_PAGE });
  stream(response, page);
  return true;
}

const DOWNLOADS = "/downloads/";

export const publicFiles: RouteFamily<"GET /downloads/version.json"> = (exchange) => {
  const { method, path } = exchange;
  // Returning false leaves the request unanswered here, as for other methods and the API.
  if ((method !== "GET" && method !== "HEAD") || path.startsWith("/api/")) return false;
  if (!path.startsWith(DOWNLOADS)) return sendSite(exchange);
  // Without a usable manifest, the request is treated like any other download.
  if (path === `${DOWNLOADS}version.json` && sendManifest(exchange)) return true;
  // The rest of the path is relative to the download folders: `/downloads/app.apk` becomes
  // `app.apk`.
  return sendDownload(exchange, decodeURIComponent(path.slice(DOWNLOADS.length)));
};
