// Every limit of the room server. Durations are milliseconds.
import { LEVELS, type Niveau, type Operation } from "../core/catalogue/tables.ts";
import { DAY_MS, HOUR_MS } from "../core/durations.ts";

// Request bodies
export const MAX_BODY_SIZE_BYTES = 100 * 1024;
export const MAX_ACCOUNT_BACKUP_BYTES = 1024 * 1024;
/**
 * Three years with ten games a day and every badge and card take 0.3 MB. Merged progress keeps every name that a device has
 * ever sent, so without a limit one player could fill the memory.
 */
export const MAX_ACCOUNT_BYTES = 512 * 1024;
/** For all bodies that are being received, together. */
export const MAX_OPEN_BODY_BYTES = 64 * 1024 * 1024;
export const MAX_JSON_DEPTH = 16;
export const BODY_TIMEOUT_MS = 10_000;

// Requests of one network address
export const RATE_LIMIT_WINDOW_MS = 60_000;
export const RATE_LIMIT_MAX = 600;
/** The factor for requests that the page sends by itself, such as files and game updates, for a school at one address. */
export const RATE_LIMIT_PAGE_FACTOR = 10;
/** The limit of an authenticated sender, whose requests are not counted for the address. */
export const RATE_LIMIT_OWN_MAX = 120;
/**
 * The lower limit of a sender when `RATE_LIMIT_KNOWN_MAX` requests of known senders have come from the address. That many come
 * from a hundred players who play all the time.
 */
export const RATE_LIMIT_OWN_MIN = 30;
export const RATE_LIMIT_KNOWN_MAX = 6000;
export const MAX_BLOCKED_CORS_ENTRIES = 50;

// Scores and sessions
export const MAX_PLAUSIBLE_SCORE = 10_000;
export const MIN_SUBMIT_INTERVAL_MS = 5000;
export const MAX_SUBMISSIONS_PER_HOUR = 120;
export const SESSION_TIMEOUT_MS = 300_000;

// Accounts
export const MAX_RANKINGS_ENTRIES = 200_000;
/** For one address, which may be that of a whole school. */
export const MAX_NEW_ACCOUNTS_PER_HOUR = 2000;
export const NEW_ACCOUNTS_WINDOW_MS = HOUR_MS;
export const MAX_DEVICE_TOKENS = 5;
/** High enough for a pupil who recovers his account every morning on another computer of his school. */
export const MAX_FORMER_DEVICES = 100;
export const CHECK_PSEUDO_WINDOW_MS = 60_000;
export const CHECK_PSEUDO_MAX_PER_WINDOW = 60;
export const RANKING_RETENTION_MS = 3 * 365 * DAY_MS;
export const RANKING_CLEANUP_INTERVAL_MS = 300_000;
export const PAIRING_CODE_TTL_MS = 900_000;
export const MAX_PAIRING_CODES = 10_000;
/** High enough for a school that creates all its classes. */
export const MAX_PAIRING_CODES_PER_ADDRESS = 1000;

// Files
export const SAVE_INTERVAL_MS = 30_000;
export const BACKUP_RETENTION_DAYS = 7;
export const SERVER_ERRORS_MAX = 100;
export const MAX_ANALYTICS_DAYS = 90;
export const HOMEWORK_REQUEST_RETENTION_MS = 30 * DAY_MS;

// Online counts and connection log
export const MAX_ONLINE_SAMPLES = 24 * 60;
export const MAX_DAILY_BUCKETS = 60;
export const MAX_LOG_ENTRIES = 500;

// Classroom rooms and duels
export const ROOM_TTL_MS = 8 * HOUR_MS;
export const PARTICIPANT_IDLE_MS = 30_000;
/** The longer limit while a round is running, so that a class can finish it after a short network failure. */
export const PLAYER_IDLE_MS = 90_000;
export const MAX_SHARED_ROOMS = 5000;
/** High enough for a school with a lesson in every class and rooms among friends. */
export const MAX_ROOMS_PER_ADDRESS = 250;
export const MAX_ROOM_MEMBERS = 200;
export const MAX_SSE_CLIENTS_PER_ROOM = 200;
export const MAX_PUBLIC_OBSERVERS = 1000;
export const MAX_OBSERVERS_PER_ADDRESS = 200;

// Open streams of one address. A known player with few streams may exceed the first limit
export const MAX_STREAMS_PER_ADDRESS = 1500;
export const MAX_KNOWN_STREAMS = 5000;
export const FEW_STREAMS = 3;

// Matches
export const PENDING_MATCH_TTL_MS = 120_000;
export const MATCHMAKING_STALE_MS = 120_000;
export const MATCHMAKING_EXPAND_MS = 15_000;
export const DUEL_FINISH_TIMEOUT = 135_000;
export const DUEL_DISCONNECT_GRACE_MS = 15_000;
/** Long enough to send the code to a friend from a phone, which may stop the page in the background. */
export const LOBBY_GRACE_MS = 180_000;

// Battle royale
export const MAX_BR_LOBBIES = 5000;
export const MAX_SSE_CLIENTS_PER_LOBBY = 60;
export const BR_ROUND_TIMEOUT = 130_000;
export const BR_LOBBY_TTL_MS = 600_000;

// Permanent rooms, one a level
export const PERMANENT_LEVELS = LEVELS;
export const MAX_STREAMS_PER_SALON = 1000;
export const MAX_SALON_STREAMS_PER_ADDRESS = 200;
export const PERMANENT_STYLES = ["normal", "contre_montre", "vies"] as const;
export const PERMANENT_JOIN_DURATION = 30_000;
export const PERMANENT_PLAY_DURATION = 240_000;
export const PERMANENT_RESULTS_DURATION = 10_000;

const cm2: readonly Operation[] = [
  "addition",
  "soustraction",
  "multiplication",
  "division",
  "cascade",
  "complement",
  "double_moitie",
  "ordre_grandeur",
  "trou",
  "melange",
];
const after = (list: readonly Operation[], anchor: Operation, ...added: Operation[]) =>
  list.flatMap((operation) => (operation === anchor ? [operation, ...added] : [operation]));
const cinquieme = after(cm2, "division", "puissance");
const quatrieme = after(cinquieme, "trou", "fraction");

export const PERMANENT_OPERATIONS_BY_LEVEL: Readonly<Record<Niveau, readonly Operation[]>> = {
  ce1: ["addition", "soustraction", "complement", "double_moitie", "trou", "melange"],
  ce2: cm2.filter((operation) => operation !== "cascade" && operation !== "ordre_grandeur"),
  cm1: cm2.filter((operation) => operation !== "ordre_grandeur"),
  cm2,
  "6eme": cm2,
  "5eme": cinquieme,
  "4eme": quatrieme,
  "3eme": quatrieme,
  "2nde": quatrieme,
  "1ere": after(quatrieme, "fraction", "derivee", "trigo"),
  terminale: after(quatrieme, "fraction", "derivee", "trigo", "logexp"),
  concours: quatrieme,
};

// Co-operative rooms
export const COOP_ROOM_TTL_MS = 1_800_000;
export const COOP_ROOM_CODE_LENGTH = 6;
export const MAX_COOP_ROOMS = 1000;
export const MAX_COOP_ROOMS_PER_ADDRESS = 200;

// School war, class battles, tournaments
export const SCHOOL_WAR_MIN_PLAYERS = 3;
export const SCHOOL_WAR_MAX_ATTEMPTS = 3;
export const SCHOOL_WAR_QUESTIONS = 10;
export const CLASS_BATTLE_MAX_ATTEMPTS = 3;
export const CLASS_BATTLE_QUESTIONS = 10;
export const TEACHER_BATTLE_ARCHIVE_MAX = 100;
/** Running tournaments only. */
export const MAX_TOURNAMENTS_PER_TEACHER = 10;
/** For one teacher. The oldest one is deleted beyond this limit. */
export const MAX_FINISHED_TOURNAMENTS = 50;
export const TOURNAMENT_ROUND_MS = 2 * DAY_MS;

// Classes, families, homework, help codes
export const MAX_TEACHER_CLASSES_PER_TEACHER = 50;
/** Enough for every pair of the teacher's classes. There must be a limit, because battles outlive their classes. */
export const MAX_CLASS_BATTLES_PER_TEACHER =
  (MAX_TEACHER_CLASSES_PER_TEACHER * (MAX_TEACHER_CLASSES_PER_TEACHER - 1)) / 2;
/** For all teachers together, including families. */
export const MAX_TEACHER_CLASSES = 5_000_000;
/** Per class, and per homework. */
export const MAX_PUPILS = 40;
export const MAX_PARENTS_PER_FAMILY = 2;
export const MAX_CHILDREN_PER_FAMILY = 6;
/** Running homework only. */
export const MAX_HOMEWORKS_PER_TEACHER = 20;
/** For one teacher or parent, including ended homework. */
export const MAX_KEPT_HOMEWORKS = 100;
export const TEACHER_RESET_TTL_MS = HOUR_MS;
export const TEACHER_RESET_MAX_PER_MONTH = 20;

// Leagues
export const LEAGUE_SIZE = 30;
export const LEAGUE_PROMOTION_TOP = 10;
export const LEAGUE_RELEGATION_BOTTOM = 10;
export const LEAGUE_INACTIVITY_WEEKS = 2;
export const LEAGUE_TIERS = [
  { id: "bronze", label: "Bronze", icon: "🥉", color: "#CD7F32" },
  { id: "silver", label: "Argent", icon: "🥈", color: "#C0C0C0" },
  { id: "gold", label: "Or", icon: "🥇", color: "#FFD700" },
  { id: "ruby", label: "Rubis", icon: "💎", color: "#E0115F" },
  { id: "diamond", label: "Diamant", icon: "💠", color: "#B9F2FF" },
] as const;
