// Runs in the head of the page, before anything is drawn: the theme of the last visit is there from the first paint.
// It comes after the style sheet, whose font it asks for: else the first screen is laid out twice.
// A script of its own because the content policy forbids inline ones. It is also the one script that must run in any
// browser, however old.
try {
  document.documentElement.dataset["theme"] = localStorage.getItem("theme") === "light" ? "light" : "dark";
} catch {
  // The markup says dark.
}

const TOO_OLD = `<main style="max-width:36em;margin:10vh auto;padding:0 1em;font:1.25rem/1.5 sans-serif;color:#f6f1e7">
<p lang="fr">Ce navigateur est trop ancien pour Tallyfox\u00a0: il faut le mettre à jour ou essayer sur un autre appareil.</p>
<p lang="en">This browser is too old for Tallyfox: please update it or try another device.</p>
<p lang="es">Este navegador es demasiado antiguo para Tallyfox: hay que actualizarlo o probar con otro dispositivo.</p>
<p lang="zh">这个浏览器版本太旧，无法运行 Tallyfox：请更新浏览器，或换一台设备试试。</p></main>`;

// All that `OLDEST_BROWSERS` of the build know, and none before them.
if (!("findLast" in Array.prototype && "CSSLayerBlockRule" in window)) {
  // The page's own scripts have failed by then, or will.
  document.addEventListener("DOMContentLoaded", () => {
    document.documentElement.style.background = "#0b1221";
    document.body.innerHTML = TOO_OLD;
  });
} else if (!(CSS.supports("color", "rgb(from red r g b)") && CSS.supports("content", '"a" / "b"'))) {
  // The same looks, written out for browsers that cannot make a colour from others or keep a sign from being read.
  document.querySelectorAll<HTMLLinkElement>("link[data-older]").forEach((link) => {
    link.href = link.dataset["older"]!;
  });
  document.head.appendChild(document.createElement("script")).src = "older-colors.js";
}

document.fonts?.load("1em Lexend").catch(() => {});
