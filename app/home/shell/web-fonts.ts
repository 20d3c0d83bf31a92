// Fonts from the public web: only while the player allows public Internet use. Until then the page has its own.
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";

const STYLES = "https://fonts.googleapis.com";
const FILES = "https://fonts.gstatic.com";

const SHEETS = [
  "Lexend:wght@400;500;600;700;800|Inter:wght@400;500;600;700;800|Instrument Serif:ital@0;1|JetBrains Mono:wght@400;500;600",
  "Nunito:wght@400;600;700;800;900|Fredoka One",
];

const sheetAddress = (families: string) =>
  `${STYLES}/css2?${families
    .split("|")
    .map((family) => `family=${family.replaceAll(" ", "+")}`)
    .join("&")}&display=swap`;

function updateFonts(): void {
  const links = document.querySelectorAll("link[data-tfx-font]");
  if (!canUsePublicInternet()) {
    for (const link of links) link.remove();
    return;
  }
  if (links.length > 0) return;
  addLink({ rel: "preconnect", href: STYLES });
  addLink({ rel: "preconnect", href: FILES, crossOrigin: "anonymous" });
  for (const families of SHEETS) addLink({ rel: "stylesheet", href: sheetAddress(families) });
}

function addLink(attributes: Partial<HTMLLinkElement>): void {
  const link = Object.assign(document.createElement("link"), attributes);
  link.dataset["tfxFont"] = "";
  // Before our own sheet, whose fonts win then: they are here already, and a change of font would flicker.
  document.head.insertBefore(link, document.querySelector("link[rel=stylesheet]:not([data-tfx-font])"));
}

/** Follows every saved change, also one made in another window. */
export function watchFontPermission(): void {
  // Not before the first screen is seen: looking up the addresses would hold it up.
  requestAnimationFrame(() => setTimeout(updateFonts));
  window.addEventListener("tfx:settings-changed", updateFonts);
  window.addEventListener("storage", ({ key }) => {
    if (key === null || key === "tallyfox_data") updateFonts();
  });
}
