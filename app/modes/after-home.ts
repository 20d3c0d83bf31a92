// What this area registers once the first screen stands, one import a line.
export {};
