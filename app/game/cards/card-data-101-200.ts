import { type CardDef, cardsFrom } from "./card-def.ts";

// biome-ignore format: one card a line
export const CARDS_101_200: readonly CardDef[] = cardsFrom([
  ["101", "Thalès — L’ombre complice", "commune", "mages", "À l’heure où ton ombre est aussi longue que toi, celle d’un arbre a la taille de l’arbre. On raconte que Thalès mesura ainsi une pyramide."],
  ["102", "Pythagore — La diagonale", "commune", "mages", "Combien mesure la diagonale d’un écran de 80 cm sur 60 ? Son carré vaut 80² + 60², soit 10 000 : elle fait donc 100 cm."],
  ["103", "Le Mot de la fin", "commune", "savoirs", "CQFD : quatre lettres ferment une démonstration. Elles veulent dire « ce qu’il fallait démontrer », et annoncent que plus aucun doute ne reste."],
  ["104", "Galilée — Les pas de la chute", "commune", "mages", "Une bille qui descend une pente parcourt 1 longueur, puis 3, puis 5, puis 7 dans des temps égaux. Galilée a entendu les nombres impairs rouler !"],
  ["105", "Henri Poincaré — Le hasard des dés", "rare", "savoirs", "Un geste à peine différent, et le dé tombe autrement : voilà le hasard, expliquait Poincaré. Avec deux dés, 7 reste pourtant la somme la plus fréquente."],
  ["106", "Johannes Kepler — Les aires égales", "rare", "savoirs", "Une planète file plus vite quand elle passe près du Soleil. Le trait qui les relie balaie pourtant la même aire chaque mois, a découvert Kepler."],
  ["107", "Leibniz — Deux chiffres suffisent", "commune", "savoirs", "Avec 0 et 1 seulement, 5 s’écrit 101 : un 4, pas de 2, un 1. Leibniz admirait cette écriture, que parlent aujourd’hui tous les ordinateurs."],
  ["108", "Pierre de Fermat — La marge trop petite", "epique", "mages", "Dans la marge d’un livre, Fermat affirme qu’il a une preuve merveilleuse, mais pas la place de l’écrire. Il faudra plus de 350 ans pour en trouver une."],
  ["109", "Srinivasa Ramanujan — Les carnets", "legendaire", "mages", "Ses carnets débordent de formules étonnantes, presque toutes sans démonstration. Après lui, des mathématiciens ont mis des dizaines d’années à les prouver."],
  ["110", "David Hilbert — Peut-on tout savoir ?", "rare", "savoirs", "Hilbert espérait que toute question de mathématiques aurait un jour sa réponse. En 1931, Kurt Gödel prouve que des règles fixes en laissent toujours échapper."],
  ["111", "Le Nautile", "commune", "creatures", "En grandissant, cet animal marin ajoute à sa coquille des loges toujours plus vastes, mais de même forme. Bébé ou adulte, sa spirale se ressemble."],
  ["112", "Le Ruban de Möbius", "rare", "objets", "Tords une bande de papier d’un demi-tour, puis colle les bouts : elle n’a plus qu’une face. Coupe-la au milieu, dans la longueur : elle reste en un morceau !"],
  ["113", "Le Pavage de Penrose", "epique", "savoirs", "Deux losanges, un mince et un large, peuvent couvrir un sol sans fin. En suivant la règle de Penrose, le dessin ne se répète jamais régulièrement."],
  ["114", "La Rosace au compas", "commune", "objets", "Trace un cercle, pique la pointe sur son bord sans changer l’écart, et recommence à chaque croisement : au sixième arc, la fleur se referme."],
  ["115", "Le Triangle de Sierpiński", "commune", "savoirs", "Retire le triangle du milieu : il en reste 3. Fais de même dans chacun : 9, puis 27, puis 81. Plus il y en a, moins il reste de matière !"],
  ["116", "Le Flocon de Koch", "rare", "savoirs", "Sur chaque côté pousse une pointe, puis sur chaque nouveau côté, et encore. Le contour s’allonge sans limite, mais le flocon tient toujours sur la page."],
  ["117", "Le Dodécaèdre", "commune", "objets", "Douze faces, douze mois : colle une page de calendrier sur chacun de ses pentagones, et toute l’année roule sur ton bureau."],
  ["118", "L’Ombre du tesseract", "rare", "savoirs", "Le carré est bordé par 4 segments, le cube par 6 carrés. Le tesseract, lui, est bordé par 8 cubes : compte-les dans son ombre, si tu l’oses."],
  ["119", "Le Nœud de trèfle", "commune", "objets", "Fais un nœud simple, puis colle ensemble les deux bouts de la corde. Tire, pousse, retourne : sans ciseaux, personne ne le défera jamais."],
  ["120", "L’Ensemble de Mandelbrot", "legendaire", "lieux", "Pars de 0, mets au carré, ajoute 1, recommence : 1, 2, 5, 26… il s’enfuit. Avec −1, il reste entre 0 et −1 : ce nombre habite l’ensemble."],
