// Runs in the head of the page, so that the first paint already has the theme of the last visit. It is loaded after the style
// sheet, because it also requests the font: otherwise the first screen would be laid out twice.
// This is a separate file because the content policy forbids inline scripts. It must run in any browser, however old.
try {
  document.documentElement.dataset["theme"] = localStorage.getItem("theme") === "light" ? "light" : "dark";
} catch {
  // Storage is blocked. The markup already sets the dark theme.
}

const TOO_OLD = `<main style="max-width:36em;margin:10vh auto;padding:0 1em;font:1.25rem/1.5 sans-serif;color:#f6f1e7">
<p lang="fr">Ce navigateur est trop ancien pour Tallyfox\u00a0: il faut le mettre à jour ou essayer sur un autre appareil.</p>
<p lang="en">This browser is too old for Tallyfox: please update it or try another device.</p>
<p lang="es">Este navegador es demasiado antiguo para Tallyfox: hay que actualizarlo o probar con otro dispositivo.</p>
<p lang="zh">这个浏览器版本太旧，无法运行 Tallyfox：请更新浏览器，或换一台设备试试。</p></main>`;

// Supported by all of the build's `OLDEST_BROWSERS`, and by no older browser.
if (!("findLast" in Array.prototype && "CSSLayerBlockRule" in window)) {
  // The other scripts of the page do not work in such a browser, so nothing replaces this message.
  document.addEventListener("DOMContentLoaded", () => {
    document.documentElement.style.background = "#0b1221";
    document.body.innerHTML = TOO_OLD;
  });
} else if (!(CSS.supports("color", "rgb(from red r g b)") && CSS.supports("content", '"a" / "b"'))) {
  // A second style sheet, for browsers without relative colours or without alternative texts for generated content.
  document.querySelectorAll<HTMLLinkElement>("link[data-older]").forEach((link) => {
    link.href = link.dataset["older"]!;
  });
  document.head.appendChild(document.createElement("script")).src = "older-colors.js";
}

document.fonts?.load("1em Lexend").catch(() => {});
