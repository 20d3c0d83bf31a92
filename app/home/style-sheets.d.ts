// Page tests load the style sheet to see what a player sees.
declare module "*.css";
