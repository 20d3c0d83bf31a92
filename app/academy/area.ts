// Files that register something when the page loads, one import a line.
import "./session/waiting-run.ts";
