// Runs in the head of the page, before anything is drawn: the theme of the last visit is there from the first paint.
// It comes after the style sheet, whose font it asks for: else the first screen is laid out twice.
// A script of its own because the content policy forbids inline ones.
try {
  document.documentElement.dataset["theme"] = localStorage.getItem("theme") === "light" ? "light" : "dark";
} catch {
  // The markup says dark.
}
document.fonts?.load("1em Lexend").catch(() => {});
