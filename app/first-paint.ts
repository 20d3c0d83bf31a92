// Runs in the head of the page, before anything is drawn: the theme of the last visit is there from the first paint.
// A script of its own because the content policy forbids inline ones.
try {
  document.documentElement.dataset["theme"] = localStorage.getItem("theme") === "light" ? "light" : "dark";
} catch {
  // The markup says dark.
}
