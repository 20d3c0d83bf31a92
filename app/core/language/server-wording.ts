// The room server keeps the words that released clients look up: some are English, some lack their accents. Players read
// these instead.
export const READABLE: Readonly<Record<string, string>> = {
  "Admin key required": "Clé d’administration requise",
  "Already started": "Déjà commencé",
  "Cet eleve n'est pas dans ta classe": "Cet élève n’est pas dans ta classe",
  "childPlayerId requis": "Identifiant du joueur enfant requis",
  "Code deja utilise. Demande a ton enseignant d'en generer un nouveau.":
    "Code déjà utilisé. Demande à ton enseignant d’en générer un nouveau.",
  "Code expire. Demande a ton enseignant d'en generer un nouveau.":
    "Code expiré. Demande à ton enseignant d’en générer un nouveau.",
  "Code inconnu ou deja utilise": "Code inconnu ou déjà utilisé",
  "Compte eleve introuvable": "Compte de l’élève introuvable",
  "Devoir expire": "Ce devoir est terminé",
  "Duel not found": "Duel introuvable",
  Forbidden: "Accès refusé",
  "Lobby already started": "Ce salon a déjà commencé",
  "Lobby not found": "Salon d’attente introuvable",
  "Missing fields": "Champs requis manquants",
  "Need at least 3 players": "Au moins 3 joueurs sont requis",
  "No active round": "Aucune manche en cours",
  "Payload too large": "Envoi trop volumineux",
  "Player not found": "Joueur introuvable",
  "playerId required": "Identifiant de joueur requis",
  "playerId requis": "Identifiant de joueur requis",
  "Quota mensuel atteint (20 resets max). Reessaie le mois prochain.":
    "Tu as donné 20 codes d’aide ce mois-ci. Réessaie le mois prochain.",
  "Request timeout": "L’envoi a pris trop de temps",
  "Room code already exists": "Ce code de salle existe déjà",
  "Room not found": "Salle introuvable",
  "Room not found or expired": "Salle introuvable ou expirée",
  "Token expire (>7 jours)": "Lien expiré (plus de 7 jours)",
  "Token invalide ou expire": "Lien invalide ou expiré",
  "Trop de demandes recentes. Patiente que ton parent / prof reponde.":
    "Trop de demandes récentes. Attends que ton parent ou ton enseignant réponde.",
  "Trop de tentatives. Reessaie dans une minute.": "Trop de tentatives. Réessaie dans une minute.",
};
