// Everything that this area registers when the page loads, one import a line.
import "./session/waiting-run.ts";
