// Page tests share one browser profile: without this, a file would meet the player whom the one before it left.
localStorage.clear();
sessionStorage.clear();
