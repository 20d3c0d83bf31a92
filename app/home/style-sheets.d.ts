// Page tests import the style sheet, so that they see the page as a player does.
declare module "*.css";
